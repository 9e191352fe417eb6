#include "match/flags/flag_sound_emitter.h"

namespace game {

FlagSoundEmitter::FlagSoundEmitter(std::string_view path)
    : event(path),
      flagStateIndex(event.ParameterIndex(FlagStateParameter)),
      musicOffIndex(event.ParameterIndex(MusicOffParameter)) {}

void FlagSoundEmitter::Play(Vector3 position, int flagState) {
    if (isStopped) return;
    const bool isNew = !instance;
    if (isNew) instance = event.Make();
    instance.SetPlace({position});
    instance.SetParameter(flagStateIndex, float(flagState));
    if (isNew) instance.Start();
}

void FlagSoundEmitter::SwitchOff() {
    // The music fades out by itself.
    instance.SetParameter(musicOffIndex, 1);
    instance.Release();
    instance = {};
}

void FlagSoundEmitter::Stop() {
    SwitchOff();
    isStopped = true;
}

}  // namespace game
