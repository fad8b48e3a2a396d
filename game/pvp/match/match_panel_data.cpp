/*
 * Builds windows of tabbed pages from the tables that the subclasses return in kinds(). onCreate
 * registers those pages and then runs the script hook. Init reads the wanted function from its
 * parameter, shows the pages and turns to HotluaClick if the window can't serve the request
 * itself. A script's page is loaded through a callback, so asked_ remembers the request until that
 * page is there.
 */
#include "pvp/match/match_panel_data.h"

#include "config/json_db.h"
#include "core/text/number_in.h"
#include "settings/functions/system_open_util.h"
#include "tables/activity_name_configDB.h"
#include "tables/system_openDB.h"
#include "ui/panels/ui_manager.h"

static constexpr int32_t flagWar = 1019, realm = 2212;

// Returns the name of the battle, or else that of its function. It is never empty, because a page
// without a caption would have no tab.
static Text captionOf(int32_t activity, int32_t function)
{
    const auto battle = JsonDB::activity_name_configDBDict.get(activity);
    if (battle && !battle->_activity_name.empty())
        return battle->_activity_name;
    const auto own = JsonDB::system_openDBDict.get(function);
    return own && !own->_t_system_name.empty() ? own->_t_system_name : " ";
}

void MatchHub::onCreate()
{
    // An activity of 0 must bypass captionOf, which never returns an empty text and would thus
    // give the page a tab.
    for (const auto& [function, activity, page] : kinds())
        pages.add(function, activity ? captionOf(activity, function) : "", page);
    HotluaInitAllPanelAdd();
}

void MatchHub::HotluaInitAllPanelAdd() {}

void MatchHub::HotluaClick(int32_t) {}

void MatchHub::AddPage(int32_t function, const Text& caption, const Text& page)
{
    // Function and caption are captured by value, because the callback may run after AddPage has
    // returned.
    const auto add = [this, function, caption](const Value& blueprint) {
        const auto found = blueprint.to<Ref<Node>>();
        if (!found)
            return;
        pages.add(function, caption, found->component<CustomBehavior>(),
                  [](CustomBehavior& view) { view.Init({}); });
        // The tabs are listed again to take in the new page, before it can be chosen. A locked
        // function isn't chosen even if it was asked for.
        pages.listTabs();
        if (function == asked_ && isFunctionOpen(function))
            pages.choose(function);
    };
    UIManager::loadTemplate(page, {this, add});
}

void MatchHub::Init(const Value& param)
{
    const int32_t asked = numberIn(param);
    asked_ = asked;
    showPages(asked);
    // If 1300 is asked for and unlocked but 1010 is chosen, the hook gets 1300. If it is locked,
    // the hook runs only when no page is chosen.
    const bool isElsewhere = asked > 0 && asked != pages.chosen() && isFunctionOpen(asked);
    if (isElsewhere || pages.chosen() == 0)
        HotluaClick(asked);
}

void MatchHub::showPages(int32_t asked)
{
    pages.show(pages_tf, tabs_grid, tab_pref, asked);
}

std::span<const MatchHub::Kind> MatchPanelData::kinds() const
{
    static constexpr Kind battles[] = {
        {1010, 24, "arenapanel"},
        {flagWar, 9, "duoqipanel"},
        {1006, 7, "guildbosspanel"},
        {1017, 12, "unionwarpanel"},
    };
    return battles;
}

std::span<const MatchHub::Kind> CrossServerMatchPanelData::kinds() const
{
    static constexpr Kind battles[] = {
        {1291, 10, "immortalwarpanel"}, {1290, 11, "immortalworldcontendingpanel"},
        {1020, 8, "dianfengpanel"},     {1023, 5, "fracturecave"},
        {1018, 6, "stakingclaimpanel"}, {realm, 0, "interservicepanel"},
        {flagWar, 9, "duoqipanel"},
    };
    return battles;
}

// The flag war belongs to the other window, so its tab is shown here only if a link has led to it.
// If the realm was asked for, its tab is the only one.
void CrossServerMatchPanelData::Init(const Value& param)
{
    constexpr int32_t immortalWar = 1291, itsOtherName = 1149;
    const int32_t function = numberIn(param);
    // 1149 is turned into 1291, the key of the page. The original number is kept for the checks
    // below.
    const int32_t asked = function == itsOtherName ? immortalWar : function;
    // The filter must be set before MatchHub::Init, which shows the pages. If 2212 is asked for
    // but locked, the usual list appears.
    pages.listBy([function, asked](int32_t page) {
        const bool isListed = function == realm && isFunctionOpen(realm)
                                  ? page == realm
                                  : page != flagWar || page == function;
        // Asked for as 1149, page 1291 counts as open if either function is unlocked.
        const bool isOpen = isFunctionOpen(page) || (page == asked && isFunctionOpen(function));
        return isOpen && isListed;
    });
    MatchHub::Init(asked);
}

std::span<const MatchHub::Kind> InterServiceMainPanelData::kinds() const
{
    static constexpr Kind places[] = {
        {1189, 1, "interservicepanel"},
        {1290, 11, "immortalworldcontendingpanel"},
        {1291, 10, "immortalwarpanel"},
        {1292, 27, "fairylandbosspanel"},
    };
    return places;
}
