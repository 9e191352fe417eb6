#pragma once

#include "options/settings_tab_controller.h"
#include "ui/fields/value_sliders.h"

namespace game {

// The volume settings. They are heard once they are applied.
class AudioSettingsController : public SettingsTabController<AudioSettingsController> {
public:
    void ResetDefaults() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;
    Routine ApplyInternal() override;
    bool IsStored() const override;

private:
    template <class F>
    void EachField(F visit) const;

    Ref<FloatSlider> _volumeField;
    Ref<FloatSlider> _menuMusicVolumeField;
    Ref<FloatSlider> _gameMusicVolumeField;
};

}  // namespace game
