#pragma once

#include "options/settings_tab_controller.h"
#include "options/video_fields.h"

namespace game {

// The video settings (graphics quality, resolution, frame rate): how the world is drawn.
class VideoSettingsController : public SettingsTabController<VideoSettingsController> {
public:
    void Init() override;
    void ResetDefaults() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;
    // Saves a record without post-processing, which isn't offered here.
    Routine ApplyInternal() override;
    bool IsStored() const override;

private:
    Ref<QualityLvlField> CreateQualityRow(const std::string& label);
    // Calls back with each field and the member of the record that it shows.
    template <class F>
    void EachField(F visit) const;

    // The template of a row, copied for each kind of detail.
    Ref<QualityLvlRow> _qualityLvlTemplate;
    Ref<AntiAliasingLevelField> _antiAliasingLevelField;
    Ref<AnisoLevelField> _anisoLevelField;
    Ref<TargetFpsField> _targetFpsField;

    Ref<QualityLvlField> _shaderDetailField;
    Ref<QualityLvlField> _modelDetailField;
    Ref<QualityLvlField> _textureDetailField;
    Ref<QualityLvlField> _effectDetailField;
    Ref<QualityLvlField> _screenResolutionField;
};

}  // namespace game
