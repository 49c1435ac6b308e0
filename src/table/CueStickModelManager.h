#pragma once
#include "table/CueStickModel.h"

namespace Ordova {
class CuePicture;
struct EquippedItemData;
inline namespace UI {

// Shows the cue of the player whose turn it is, or the default one while his is missing. Models are made from
// the templates in PlayerData when they are first needed.
class CueStickModelManager : public VantikBehaviour {
public:
    Engine::Ref<TableMatch> Match;
    Engine::Ref<CueStickModel> PlayerCueStickModel, OpponentCueStickModel;
    Engine::Ref<CueStickModel> DefaultCueStickModel;                   // on the first child of the drawn cue
    Engine::Ref<CuePicture> Picture;                                   // of the one that was shown last
    bool ShouldRender = false;                                         // the cue is shown
    bool IsUserCuestickDirty = false, IsOpponentCuestickDirty = false; // make that model anew

    void UpdateCueStickModels(); // after any change of the fields above, or of the turn
    void ShowPlayerCueStickModel() { Show(PlayerCueStickModel); }
    void ShowOpponentCueStickModel() { Show(OpponentCueStickModel); }
    void ShowDefaultCueStickModel() { Show(DefaultCueStickModel); }
    void HideCueStickModel() { Show(nullptr); }
    Engine::Ref<CueStickModel> InstantiateCueStickModel(const Engine::ObjectTemplate &prefab);

    void OnStart() override;
    void OnFrame() override;

private:
    void Show(Engine::Ref<CueStickModel> model);
    void TakePicture(const Engine::Ref<CueStickModel> &model);
    void Renew(Engine::Ref<CueStickModel> &model, bool &isDirty, const EquippedItemData &equipped);
    int mLoaded = 0; // of the two players' models
    Engine::Ref<CueStickModel> mPictured;
};

} // namespace UI
} // namespace Ordova
