#include "sandbox/economy/support/support_samples.h"

#include "config/json_db.h"
#include "economy/support/support_pavilion.h"
#include "messages/InfiniteResourse.h"
#include "messages/SupporResPavilion.h"
#include "sandbox/samples/windows.h"
#include "tables/supporResPavilionDB.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::SupportResourceGePanelLogic;

static Ref<SupporResPavilion::ItemNode> sampleRecord(int32_t goods)
{
    const auto record = make<SupporResPavilion::ItemNode>();
    record->nId = goods;
    record->nBuyTimes = goods % 2;
    return record;
}

void SupportSamples::supportresourcegepanel()
{
    WindowSamples::enterAs(80);
    openPanel("supportresourcegepanel");
    const auto pavilion = make<SupporResPavilion::S_C_OpenPanel>();
    for (const int32_t id : JsonDB::supporResPavilionDBDict.keys())
        pavilion->tLimitItem.add(sampleRecord(id));
    ModelManager::Get<SupportResourceGePanelLogic>()->ReceiveOpenPanel(pavilion);
}

void SupportSamples::pavilionitem()
{
    constexpr int32_t goods = 1;
    WindowSamples::enterAs(80);
    open<SupportResourceGeItemData>("pavilionitem")->InitShowInfo(goods, sampleRecord(goods));
}

void SupportSamples::infiniteresoursepanel()
{
    WindowSamples::enterAs(80);
    openPanel("infiniteresoursepanel");
    const auto gifts = make<InfiniteResourse::OpenPanel>();
    for (const int32_t id : JsonDB::InfiniteResourseDBDict.keys()) {
        gifts->list.add(make<InfiniteResourse::PanelInfo>());
        gifts->list.back()->nId = id;
        gifts->list.back()->bActive = gifts->list.size() < 3;
        gifts->list.back()->nGiftState = gifts->list.size() == 2;
    }
    ModelManager::Get<SupportResourceGePanelLogic>()->ReceiveOpenInfiniteResoursePanel(gifts);
}

void SupportSamples::infiniteresoursepreviewawardpanel()
{
    WindowSamples::enterAs(80);
    UIManager::Open("infiniteresoursepreviewawardpanel", 9402);
}
