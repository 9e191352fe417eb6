#include "bots/bot_skill.h"

#include <algorithm>

#include "matchdata/room_properties_extensions.h"
#include "room/room_client.h"

namespace game {

const BotSkill BotSkill::Gentle{
    .reaction = 1.1f, .spread = 6.8f, .turning = 170, .fieldOfView = 45, .patience = 10};
const BotSkill BotSkill::Newcomer{
    .reaction = 0.9f, .spread = 6, .turning = 180, .fieldOfView = 40, .patience = 5};

BotSkill BotSkill::OfRoom() {
    const std::shared_ptr<Room> room = RoomClient::Current().CurrentRoom();
    return room && RoomPropertiesExtensions::GetSandboxFilter(*room) == SandboxFilter::True ? Gentle
                                                                                            : BotSkill();
}

BotSkill BotSkill::With(float talent) const {
    BotSkill skill = *this;
    skill.reaction *= 1 - talent * 0.25f;
    skill.spread *= 1 - talent * 0.25f;
    skill.turning *= 1 + talent * 0.2f;
    skill.fieldOfView *= 1 + talent * 0.1f;
    skill.patience *= 1 + talent * 0.3f;
    skill.headAim += std::max(talent, 0.0f) * 0.2f;
    return skill;
}

}  // namespace game
