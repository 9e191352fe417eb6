#include "matchdata/game_sound_parameters.h"

namespace game {

REGISTER_CLASS(GameSoundParameters);

void GameSoundParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_gameBanks));
    visit(FIELD(_clockTick));
    visit(FIELD(_warmupClockTick));
    visit(FIELD(_warmupClockTickFinish));
    visit(FIELD(_rewardItem));
}

}  // namespace game
