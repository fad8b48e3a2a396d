#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Label;
class Sprite;
}
namespace Mount {
struct S_C_MountData;
}
class UI3DModel;
struct PubMountShowParam;

// Shows a mount's model on a stand of a panel.
void showMountModel(const Ref<UI3DModel>& stand, const Ref<Sprite>& centre, int32_t facadeId);

// A mount with its name and grade, and the buttons that show the suits of its equipment.
class MountFigure : public BQBaseData {
public:
    void QualityClick();
    void StarClick();

    Ref<Sprite> model_tf;  // where the model stands
    Ref<Label> name_lbl, lv_lbl;
    Ref<Node> hardenSuit_tf;  // the parent of the panels that show the suits

protected:
    void onCreate() override;

    void takePlace(const PubMountShowParam& param);
    void showWords(const Mount::S_C_MountData& mount);
    void ShowModel(int32_t facadeId);   // 0 keeps the model that is shown
    virtual Value suitsOf() const = 0;  // the parameter of the panels that show the suits

private:
    void showSuit(const Text& panel);

    Ref<UI3DModel> ui3DModel;
    int32_t showModelId = 0;
};
