#include "dungeons/experience/dungeon_tabs.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "guides/guide_to.h"
#include "protocol/records/character.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "tables/system_openDB.h"
#include "ui/windows/bq_window.h"
#include "ui/windows/menu_info.h"
#include "world/map/current_map.h"

static constexpr int32_t materials = 1002, teamDungeons = 1184;

// If the level for the first dungeons is all that the hero lacks, the tab has words of its own.
static void tellWhyNoneIsOpen(int32_t first)
{
    constexpr int32_t byServer = 2;
    const Ref<system_openDB> rule = JsonDB::system_openDBDict.get(first);
    if (!rule || rule->_t_active_way == byServer || world::self()->mLevel >= rule->_t_level_active)
        return tellWhyClosed(first);
    Global::Alert(Global::GetTotalLevelString(rule->_t_level_active, true) +
                      Global::GetTip("S_M_O_I_P_3"),
                  false);
}

void DungeonTab::Init(const Value& param)
{
    pages.show(pages_tf, leftItemGrid_grid, experienceLeftItem_pref, numberIn(param));
    if (pages.chosen() == 0)
        tellWhyNoneIsOpen(firstFunction);
}

// Adds the kinds to the list, sorted by the level at which they open.
void DungeonTab::list(std::vector<DungeonKind> kinds)
{
    std::ranges::stable_sort(kinds, {}, [](const DungeonKind& kind) {
        return SystemOpenUtil::GetUIDOPenLevel(kind.function);
    });
    for (const DungeonKind& kind : kinds) {
        const Text name = kind.name();
        // A page with an empty name would get no tab.
        pages.add(kind.function, name.empty() ? " " : name, kind.page);
    }
    firstFunction = kinds.empty() ? 0 : kinds.front().function;
}

void SelfExperiencePanelData::onCreate()
{
    list(DungeonKind::listedAlone());
    pages.add(FunctionId::storyCopies, "", "juqingpanel");
}

// Two functions still name their page by its place in an older window.
void SelfExperiencePanelData::Init(const Value& param)
{
    enum { MaterialsPlace = 4, StoryCopiesPlace };
    switch (numberIn(param)) {
    case MaterialsPlace: return DungeonTab::Init(materials);
    case StoryCopiesPlace: return showStoryCopies();
    default: return DungeonTab::Init(param);
    }
}

// Shows them on their own tab if the window has one.
void SelfExperiencePanelData::showStoryCopies()
{
    const auto window = node()->above<BqWindow>();
    const auto function = JsonDB::system_openDBDict.get(FunctionId::storyCopies);
    const Text name = function ? function->_t_system_name : Text();
    if (window && window->GetSubBtnTransform(name))
        return window->ClickSub(window->curMainMenu, window->curMainMenuUid, name);
    DungeonTab::Init(FunctionId::storyCopies);
}

// Lets the guide for team dungeons point at their tab.
void SelfExperiencePanelData::onStart()
{
    if (!isLedHere(GuideIdentify::GuideExperienceTeam))
        return;
    const auto window = node()->above<BqWindow>();
    Ref<MenuInfo> team;
    for (const Ref<MenuInfo>& tab :
         window ? window->node()->allBelow<MenuInfo>() : List<Ref<MenuInfo>>())
        if (!team && tab->Item() && tab->Item()->UID == std::to_string(teamDungeons))
            team = tab;
    guideTo(GuideIdentify::GuideExperienceTeamInRight, team, {team, &MenuInfo::ShowSub},
            After::Pause);
}

void TeamExperiencePanelData::onCreate()
{
    list(DungeonKind::listedInTeam());
}
