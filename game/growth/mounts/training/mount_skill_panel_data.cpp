/*
 * Runs the page where the mount learns skills, either from a chosen book or, after a question,
 * without one. OpenBooks offers the usable books, and the pick comes back as a message to
 * TakeBook, which stores the book and shows its price. LearnClick leads to learn, which sends the
 * stored book's type, or 0 for none. LearnResult then clears a sent book and redraws the slots
 * from the shared mount data.
 */
#include "growth/mounts/training/mount_skill_panel_data.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "growth/mounts/mount_base_panel_logic.h"
#include "growth/mounts/mount_rules.h"
#include "growth/mounts/training/mount_skill_item_data.h"
#include "growth/mounts/training/skill_book_panel_data.h"
#include "items/cells/item_cells.h"
#include "messages/Mount.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/MountPublicCfgDB.h"
#include "tables/MountSkillCfgDB.h"
#include "tables/itemdefDB.h"
#include "ui/kit/questions.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

using InterMsg::InterItemDef;

void MountSkillPanelData::onCreate()
{
    using Self = MountSkillPanelData;
    listen(MountBasePanelLogic::MountSkillBook_LearmResult, &Self::LearnResult);
    listen(MountBasePanelLogic::MountSkill_ClickBookItem, &Self::TakeBook);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Self::showRedPoint);
    MountPage::onCreate();
    showSkills();
    showPrice();
}

void MountSkillPanelData::onDisable()
{
    learned.hide();
}

void MountSkillPanelData::showSkills()
{
    constexpr int32_t staggered = 100;  // places the skills' tips for the zigzag of these slots
    showRedPoint();
    // Positions count from 1 and holders from 0, so a skill at position 3 goes into holder 2 and
    // gets tip place 103. A position without a holder is skipped, and holders without a skill are
    // left as they are.
    if (const Ref<Mount::S_C_MountData> mount = logic()->mountInfo)
        for (const Ref<Mount::skillNode>& skill : mount->skillList)
            if (skill->nPos >= 1 && skill->nPos <= skillItem_tf.size())
                showMountSkill(skillItem_tf[skill->nPos - 1], skill, skill->nPos + staggered);
}

// Shows the red point if the mount could learn from a book that the player has. If all slots are
// full, only a rare book counts.
void MountSkillPanelData::showRedPoint()
{
    constexpr int32_t common = 2;
    const Ref<Mount::S_C_MountData> mount = logic()->mountInfo;
    const bool isFull = mount && mount->skillList.size() == skillItem_tf.size();
    // Using at() needs a table row for each book, which usableBooks guarantees by leaving out
    // books without one. Without a mount that list is empty, so no point is shown.
    redPoint_go->setActive(std::ranges::any_of(usableBooks().view(), [=](const DBVector2& book) {
        return !isFull || JsonDB::itemdefDBDict.at(book._key)->_quality > common;
    }));
}

// Lists the books from which the mount could learn, the most numerous first.
List<DBVector2> MountSkillPanelData::usableBooks() const
{
    const Ref<Mount::S_C_MountData> mount = logic()->mountInfo;
    List<DBVector2> books;
    for (const auto& [position, book, _] : InterItemDef::GetMountSkillBook()) {
        // The number held is asked by type and not by position. A type that lies in two places
        // would thus appear twice with the same count, which isListed prevents. Books above the
        // mount's level are left out.
        const int32_t type = book->mTypeID, held = InterItemDef::GetItemNumInBag(type);
        const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(type);
        const bool isListed = std::ranges::count(books.view(), type, &DBVector2::_key) > 0;
        if (mount && row && row->_need_level <= mount->nLevel && held > 0 && !isListed)
            books.add({type, held});
    }
    std::ranges::stable_sort(books.view(), std::greater(), &DBVector2::_value);
    return books;
}

// Starts with the general price from the settings and replaces it with the skill's own price if a
// book is chosen. Only the first number of a skill's book entry is compared, and the last matching
// skill wins. A book that matches no skill keeps the general price. An empty price text gives an
// empty pair.
DBVector2 MountSkillPanelData::price() const
{
    const Ref<MountPublicCfgDB> settings = mountRules::publicRow();
    Text price = settings ? settings->_comprehendComsume : "";
    for (const auto& [id, skill, _] : JsonDB::MountSkillCfgDBDict)
        if (const List<int32_t> book = TableText::numbers(skill->_skillBook, ';');
            skillBookId > 0 && !book.empty() && book[0] == skillBookId)
            price = skill->_currency;
    const List<DBVector2> pairs = TableText::pairs(price);
    return pairs.empty() ? DBVector2() : pairs[0];
}

void MountSkillPanelData::showPrice()
{
    const DBVector2 cost = price();
    Global::SetPrice(std::to_string(cost._key), std::to_string(cost._value), priceIcon_spr,
                     priceIcon_tex, price_lbl);
}

void MountSkillPanelData::OpenBooks()
{
    Global::OpenCloseSound();
    const Ref<SkillBookDate> picker = SetBook();
    if (picker->itemDic.empty())
        return Global::Alert("MountSystem_Tip_8", true);
    UIManager::Open(MountBasePanelLogic::SkillBookPupUp, picker, 0, pupUp_tf);
}

Ref<SkillBookDate> MountSkillPanelData::SetBook()
{
    const auto picker = make<SkillBookDate>();
    // Each entry is written as type and count, so a book of type 7 held 3 times becomes "7;3".
    // Setting them in the order of usableBooks puts the most numerous first.
    for (const DBVector2& book : usableBooks())
        picker->itemDic.set(book._key, fmt::format("{};{}", book._key, book._value));
    picker->titleName = Global::GetTip("MountSystem_Tip_6");
    picker->DownTip = Global::GetTip("MountSystem_Tip_7");
    picker->bgBtnCallBack = [](const Ref<BookItemData>& book) {
        MsgDispatch::SendMsg(MountBasePanelLogic::MountSkill_ClickBookItem, book);
    };
    return picker;
}

void MountSkillPanelData::TakeBook(const Ref<BookItemData>& book)
{
    skillBookId = book->key;
    // If a request is still under way, its answer must not remove the book chosen just now, so the
    // mark of the sent one is cleared.
    isBookSent = false;
    // Must follow the change of skillBookId, from which price() finds the skill.
    showPrice();
    showItem(book_tf, skillBookId, 1, [this](ItemParam& icon) {
        // A tap on the chosen book opens the picker again, so that it can be exchanged.
        icon.BgClick = {this, [this](const Ref<PubItemInitData>&) { OpenBooks(); }};
    });
    UIManager::Close(MountBasePanelLogic::SkillBookPupUp);
}

void MountSkillPanelData::LearnClick()
{
    Global::OpenCloseSound();
    if (DeedSlot& learning = logic()->learning; learning.isAwaited() && !learning.ask())
        return;
    // A chosen book is used without a question. Only learning without one asks first, and as
    // skillBookId is 0 then, price() gives the general price.
    if (skillBookId > 0)
        return learn();
    askWhile(nullptr, MountBasePanelLogic::IsShowSkillTip,
             [this] {
                 const DBVector2 cost = price();
                 const Ref<itemdefDB> money = JsonDB::itemdefDBDict.get(cost._key);
                 return Question{Global::GetTip("MountSystem_Tip_9", money ? money->_name : ""),
                                 {cost._key, cost._value}};
             },
             {this, &MountSkillPanelData::learn});
}

void MountSkillPanelData::learn()
{
    // The mark below may be set only once the slot has accepted, or the answer to an earlier
    // request would remove a book that was never sent.
    if (!logic()->learning.ask())
        return;
    isBookSent = true;
    logic()->Send_SkillLearnBtn(skillBookId);
}

void MountSkillPanelData::LearnResult(const Ref<Mount::S_C_LearnSkillResutl>& result)
{
    // Reads the mark and clears it in one step. The sent book leaves the page whatever the result
    // is, while a book picked since then stays, because TakeBook has cleared the mark.
    if (std::exchange(isBookSent, false)) {
        skillBookId = 0;
        hideItem(book_tf);
        showPrice();
    }
    if (result->nResult == 0)
        return;
    learned.play("zuoqi_jinenglingwu_effect" + std::to_string(result->nPos), eff_spr);
    // Draws from the mount data in logic() and not from the result, so that data must already
    // contain the new skill.
    showSkills();
}

void MountSkillPanelData::HelpClick()
{
    Global::OpenCloseSound();
    Global::ShowHelp(222);
}
