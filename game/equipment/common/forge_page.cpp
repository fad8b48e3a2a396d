/*
 * Gives the forge's pages their shared helpers for tips, texts, prices and the marker, and
 * animates their sliding list. The helpers keep no state. ListSlide does: play starts the tweens
 * and the routine AnimOver, which flips ShowEquipPanel when the slide is over, so that successive
 * slides go in opposite directions.
 */
#include "equipment/common/forge_page.h"

#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/global.h"
#include "engine/widgets/tweener.h"
#include "engine/widgets/widget.h"
#include "items/tips/item_tip.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "tables/shop_itemDB.h"
#include "ui/color_format_helper.h"

#include <fmt/format.h>

void forgePage::showTip(int32_t typeId)
{
    if (typeId > 0)
        Global::ShowItemTips(typeId);
}

void forgePage::showTip(const Ref<InterMsg::InterItem>& item)
{
    if (item)
        ItemTip{.item = item}.show();
}

bool forgePage::hasPrayed(const InterMsg::InterItem& item)
{
    return std::max({item.mWashPrayAdd1, item.mWashPrayAdd2, item.mWashPrayAdd3, item.mWashPrayAdd4,
                     item.mWashPrayAdd5, item.mWashPrayAdd6}) > 0;
}

Text forgePage::withinBrackets(const Text& kind)
{
    constexpr std::string_view opening = "【", closing = "】";
    const size_t at = kind.find(opening);
    if (at == Text::npos)
        return kind;
    // The sizes count bytes, so the whole multi-byte bracket is skipped. If the closing one is
    // missing, the rest of the text is returned.
    const Text rest = kind.substr(at + opening.size());
    return rest.substr(0, rest.find(closing));
}

Text forgePage::kindLine(const itemdefDB& piece)
{
    const Text kind = withinBrackets(piece._type_desp);
    // An unchanged text means that no opening bracket was found, and then the colour of the
    // quality goes in front.
    return kind != piece._type_desp
               ? kind
               : ColorFormatHelper::GetHexColorByQuality(piece._quality) + kind;
}

Text forgePage::heldOf(int64_t held, int64_t needed)
{
    // Equal counts are green already. 3 of 5 gives "[FF0000]3[-]/5", where [-] ends the colour
    // before the slash.
    return fmt::format("{}{}[-]/{}", held < needed ? "[FF0000]" : "[00FF00]", held, needed);
}

int32_t forgePage::shopPrice(int32_t shop, int32_t typeId)
{
    for (const auto& [id, offer, _] : JsonDB::shop_itemDBDict)
        if (offer->_shopid == shop && offer->_itemid == typeId)
            return offer->_price;
    return 0;
}

void forgePage::moveMarker(const Ref<Node>& marker, const Ref<Node>& chosen)
{
    // The parent comes first, because the local position is relative to it.
    marker->setParent(chosen);
    marker->setLocalPosition({});
    marker->setActive(true);
}

ListSlide::ListSlide(Object* owner, Clock clock) : clock_(clock), end_(owner) {}

void ListSlide::play(const Ref<Node>& list, const Ref<Sprite>& backdrop)
{
    constexpr float away = 460;
    // Tests and sets the flag in one step, so a second call during a slide changes nothing.
    if (std::exchange(isInAnim, true))
        return;
    PositionTween::begin(list, AnimTime, {ShowEquipPanel ? away : 0, 0});
    if (backdrop)
        AlphaTween::begin(backdrop->node(), AnimTime, ShowEquipPanel ? 0 : 1);
    // The guide hears false at the start of a slide back, but true only at the end of a slide
    // away, in AnimOver.
    if (!ShowEquipPanel)
        MsgDispatch::SendMsg("DuanZaoGuide_State", false);
    end_.start(AnimOver());
}

void ListSlide::reset()
{
    // A routine left running would flip ShowEquipPanel after the reset.
    end_.stop();
    isInAnim = ShowEquipPanel = false;
}

Routine ListSlide::AnimOver()
{
    // Waits 0.4 seconds in all, a little longer than the tweens take.
    co_await clock_(AnimTime + 0.1);
    if (ShowEquipPanel)
        MsgDispatch::SendMsg("DuanZaoGuide_State", true);
    isInAnim = false;
    // Flipped last, since the test above needs the direction of the slide that has just ended.
    ShowEquipPanel = !ShowEquipPanel;
}
