#pragma once

#include "growth/systems/growth_part.h"

namespace engine {
class Label;
class Sprite;
}
class UI3DModel;
struct PlayerSystemDef;

// The model of a growth system: that of its present stage, or the fashion worn over it. In some
// systems the player can also leaf through the models of other grades.
class GrowthLook : public GrowthPart {
public:
    // The flag isNews is false if the server has only answered the page's question. If its answer
    // is the same as before, a preview of another grade stays.
    void show(const PlayerSystemDef& stage, int32_t nDressFashion, bool isNews);

    void LeftClick();
    void RightClick();
    void UseModClick();  // opens the fashions

    Ref<Label> mLevel, mName;
    Ref<Sprite> mModTran;  // where the model stands
    Ref<Sprite> UseButtonBG;

    int32_t curModelId = 0;  // the model in use, not that of a preview

protected:
    void onDisable() override;

private:
    void PreviewModel(int32_t step);
    void showWords(const PlayerSystemDef& stage, const Text& name);
    void ShowModel(int32_t avata);

    Ref<UI3DModel> ui3DModel;
    int32_t shownModel = 0;
    int32_t shownStage = 0, shownFashion = 0;  // what show() got last; 0 since the page was hidden
    bool showsHero = false;  // whether the hero is shown too, since he wears the soul ring
};
