#pragma once

#include "core/time/slots.h"
#include "growth/fashion/suits/fashion_suits_page.h"

class UI3DModel;
struct PlayerSculptParam;

// The panel 典藏套装 with the best suits, which bring a mount of their own.
class FashionPerfectestPanelData : public FashionSuitsPage {
public:
    void ActiveAttrClick() override;
    void DressSuitClick() override;
    void FullShowClick();  // shows what the pieces give at their highest stars
    void FullAttrCloseClick();
    void CloseClick();

    // For scripts, once the mount is shown: the hero takes the seat of its rider.
    void ModelLoadCallback(int32_t model);
    void DelayShowModel(const Ref<PlayerSculptParam>& rider);
    void LoadRoleModelDone(int32_t model);

    Ref<Sprite> mountTrans_spr;
    Ref<Node> fullAttr_go;
    Ref<Label> fullAttr_lbl, fullPower_lbl;
    Ref<ScrollView> fullAttr_sv;

protected:
    void onCreate() override;
    List<int32_t> suitsOfPage() const override;
    int32_t pageNumber() const override;
    const char* clickEvent() const override;
    bool showsPiece(int32_t piece) const override;
    void tiersChanged() override;
    void showSuit() override;

private:
    Map<int32_t, int64_t> fullAttributes() const;

    Ref<UI3DModel> mount;
    int32_t shownMount = 0;
    RoutineSlot mounting{this};
};
