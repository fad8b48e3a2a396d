/*
 * Joins the server's record of a beauty with the table rows for her levels, presents and fates,
 * and answers from both what can be done for her. Nothing is stored here: each call looks the rows
 * up again, so the answers follow the record and the bag as they are now. A missing row comes back
 * as null, which callers must expect.
 */
#include "growth/beauties/beauty.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "engine/widgets/label.h"
#include "messages/BeautySystem.h"
#include "protocol/records/item_def.h"
#include "tables/BeautyDB.h"
#include "tables/Beauty_FateDB.h"
#include "tables/Beauty_UpGradeDB.h"

#include <fmt/format.h>

using InterMsg::InterItemDef;

namespace beauties {

static Ref<Beauty_UpGradeDB> levelRow(const BeautyInfo& beauty, int64_t level)
{
    // Beauty 12 at level 5 has the key 12005. The sum is made in 64 bits, so a key too large for
    // the table's 32 bits is noticed below and gives null instead of a wrong row.
    const int64_t key = int64_t(beauty->nBeautyId) * 1000 + level;
    return key == int32_t(key) ? JsonDB::Beauty_UpGradeDBDict.get(int32_t(key)) : nullptr;
}

Ref<BeautyDB> rowOf(const BeautyInfo& beauty)
{
    return JsonDB::BeautyDBDict.get(beauty->nBeautyId);
}

Ref<Beauty_UpGradeDB> levelOf(const BeautyInfo& beauty)
{
    return levelRow(beauty, std::max(int32_t(beauty->level), 1));
}

Ref<Beauty_UpGradeDB> nextLevelOf(const BeautyInfo& beauty)
{
    // At level 0 this gives the row of level 1, the same one as levelOf.
    return levelRow(beauty, int64_t(beauty->level) + 1);
}

List<Ref<Beauty_FateDB>> fatesOf(const BeautyInfo& beauty)
{
    const List<Ref<Beauty_FateDB>> fates;
    for (const auto& [id, fate, _] : JsonDB::Beauty_FateDBDict)
        if (fate->_cy_belong == beauty->nBeautyId)
            fates.add(fate);
    return fates;
}

bool canRise(const BeautyInfo& beauty)
{
    const Ref<BeautyDB> row = rowOf(beauty);
    const List<DBVector2> presents = TableText::pairs(row ? row->_expItemAddExp : "");
    const Ref<Beauty_UpGradeDB> level = levelOf(beauty);
    // Experience equal to the need still lets her take a present; only more than the need stops
    // her.
    return nextLevelOf(beauty) && (!level || level->_need_exp >= beauty->exp) &&
           std::ranges::any_of(presents.view(), [](const DBVector2& one) {
               return InterItemDef::GetItemNumInBag(one._key) > 0;
           });
}

bool holdsCards(const Beauty_FateDB& fate)
{
    const List<DBVector2> cards = TableText::pairs(fate._cy_card);
    // all_of is true for an empty list, so a fate without cards is ruled out first. A card with a
    // count of 0 still takes one.
    return !cards.empty() && std::ranges::all_of(cards.view(), [](const DBVector2& card) {
        return InterItemDef::GetItemNumInBag(card._key) >= std::max(card._value, 1);
    });
}

bool canMeetFate(const BeautyInfo& beauty)
{
    return std::ranges::any_of(fatesOf(beauty).view(), [&](const Ref<Beauty_FateDB>& fate) {
        return !beauty->friendId.contains(fate->_id) && holdsCards(*fate);
    });
}

Text levelText(const BeautyInfo& beauty)
{
    return "Lv." + std::to_string(beauty->level);
}

void showProgress(const BeautyInfo& beauty, const Ref<Label>& words, const Ref<Sprite>& bar)
{
    const Ref<Beauty_UpGradeDB> level = levelOf(beauty);
    const int32_t need = level ? level->_need_exp : 0;
    words->setText(fmt::format("{}/{}", int32_t(beauty->exp), need));
    // 30 of 120 fills a quarter of the bar. A need of 0 leaves it empty and avoids a division by
    // zero.
    bar->setFillAmount(need > 0 ? float(beauty->exp) / float(need) : 0);
}

}
