#pragma once

#include "ui/kit/kept_pages.h"

namespace engine {
class Grid;
}
class BulletinPanelData;
class CDKeyData;
class DengJiLiBaoData;
class OnLineRewardspanelData;
class QianDaoData;
class QiRiHaoLiData;
class ZhaoHuiPanelData;

// A tab with a picture, which is bright while the tab is chosen.
class WelfareTab : public PageTab {
public:
    void showChosen(bool isChosen) override;

    Ref<Sprite> sign_spr;
};

// A page that scripts fill. The window tells them when it is chosen.
class WelfareScriptPage : public CustomBehavior {};

// The window 福利 with all daily gifts. It opens at the page that is asked for, else at the first
// one that has a red point.
class FuLiPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;
    void closePanel();

    Ref<Node> page_tf;
    Ref<Grid> leftItemGrid_grid;
    Ref<WelfareTab> tab_pref;
    Ref<QiRiHaoLiData> qiRiHaoLi_pref;
    Ref<QianDaoData> qianDao_pref;
    Ref<DengJiLiBaoData> dengJiLiBao_pref;
    Ref<OnLineRewardspanelData> onLineRewards_pref;
    Ref<ZhaoHuiPanelData> zhaoHui_pref;
    Ref<BulletinPanelData> bulletin_pref;
    Ref<CDKeyData> cDKey_pref;
    Ref<WelfareScriptPage> invitation_pref, exclusive_pref;

    static constexpr const char* FULIPANELDATA_LEFT_CLICK = "FuLiPanelData_Left_Click";

private:
    template<class Page>
    void add(int32_t index, const Text& caption, const Ref<Page>& blueprint,
             std::type_identity_t<void (Page::*)()> ask = nullptr);

    KeptPages pages{this};
};
