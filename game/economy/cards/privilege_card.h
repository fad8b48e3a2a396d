#pragma once

#include "core/custom_behavior.h"
#include "core/model_manager.h"
#include "economy/payment/paid_offer.h"
#include "engine/names.h"

namespace PrivilegeCard {
struct PrivilegeCardNode;
struct S_C_UpdateData;
}
namespace engine {
class Grid;
class ScrollView;
class TextureWidget;
}

namespace LogicLibrary {

// Tells open pages that a privilege card has changed.
class VIPPrivilegeCardPanelLogic : public ModelBase {
public:
    static constexpr const char* UpdatePrivilegeCardData =
        "VIPPrivilegeCardPanelLogic_UpdatePrivilegeCardData";

    void OnUpdatePrivilegeCardData(const Ref<PrivilegeCard::S_C_UpdateData>& data);
};

}

// A line in the list of what a card grants.
class VIPPrivilegeCardItemData : public Component {
public:
    void Init(int32_t index, const Text& desp);

    Ref<Label> index_lbl, desp_lbl;
};

// The tab for one privilege card: what it grants, its two awards, and how it is bought.
class VIPPrivilegeCardPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // takes the id of the card's function as a text
    void GotoClick();
    void ActiveAwardGetClick();
    void DailyAwardGetClick();

    Ref<TextureWidget> title_tex;
    Ref<Node> buy_btn;
    Ref<Label> price_lbl, time_lbl;
    Ref<Node> activeGet_btn, activeRP_go, activeHasGet_go;
    Ref<Node> dailyGet_btn, dailyRP_go, dailyHasGet_go;
    Ref<Grid> activeAward_grid, dailyAward_grid, privilege_grid;
    Ref<ScrollView> privilege_sv;
    Ref<VIPPrivilegeCardItemData> privilege_pref;

protected:
    void onCreate() override;

private:
    enum AwardType { OfActivation = 1, Daily };

    Text cell(const char* column) const;
    Ref<PrivilegeCard::PrivilegeCardNode> card() const;  // none if the player doesn't hold the card
    bool isActive() const;
    bool costsDiamonds() const;
    void UpdatePrivilegeCardData(const Ref<PrivilegeCard::S_C_UpdateData>& change);
    void RefreshBtnState();
    void LoadPrivilegeItem();
    Text question() const;
    void activate();
    void claim(AwardType type, int32_t state);

    int32_t privilegeId = 0;
    PaidOffer grade{this};
    DeedSlot requested;
};
