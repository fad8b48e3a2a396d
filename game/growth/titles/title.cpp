/*
 * Keeps what the server says about a title, works out the state that the player sees, and draws
 * the title's picture and name. Most answers also read the table row in DB, which must be set
 * before they are asked.
 */
#include "growth/titles/title.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "engine/base/clock.h"
#include "engine/widgets/label.h"
#include "messages/TitleSystem.h"
#include "protocol/records/item_def.h"
#include "tables/titleDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/panels/ui_texture_param.h"

void TitleDate::update(const TitleSystem::titleInfo& info)
{
    t_state = info.state;
    // The message holds the time that is left, and the moment of the end is stored, so the rest
    // can be worked out later without new messages. With ostime 90 at second 1000 the end is 1090,
    // and at 1030 secondsLeft gives 60.
    endTime = Clock::realTime() + info.ostime;
    customName = info.customName;
}

int32_t TitleDate::state() const
{
    // Only a missing title is changed by the item. An owned one stays owned even if another such
    // item lies in the bag.
    return t_state == Missing && holdsItsItem() ? Ready : t_state;
}

bool TitleDate::isCustom() const
{
    constexpr int32_t customTab = 4;
    return DB->_t_label_type == customTab;
}

bool TitleDate::holdsItsItem() const
{
    // The text holds the item's type and the number needed, so "300;2" asks for two pieces of item
    // 300. A shorter text never counts as held.
    const List<int32_t> need = TableText::numbers(DB->_act_item, ';');
    return isCustom() && need.size() >= 2 &&
           InterMsg::InterItemDef::GetItemNumInBag(need[0]) >= need[1];
}

int32_t TitleDate::secondsLeft() const
{
    // Limited before the cast: an expired title gives 0, and a very distant end can't overflow the
    // integer.
    return int32_t(std::clamp(endTime - Clock::realTime(), 0., double(INT32_MAX)));
}

Text TitleDate::name() const
{
    return customName.empty() ? DB->_t_title : customName;
}

void showTitlePicture(const Ref<TextureWidget>& picture, int32_t title, bool atOwnSize)
{
    const auto request = make<UITextureParam>(picture->node());
    request->texturePath = "data/TitleTexture/" + std::to_string(title);
    request->texture = picture;
    request->isMakePixelPerfect = atOwnSize;
    UITextureManager::Instance().LoadTexture(request, true);
}

Text wordsOnTitle(int32_t title)
{
    const auto row = JsonDB::titleDBDict.get(title);
    return row && row->_showNameIs == 1 ? row->_t_title : "";
}

void showTitle(const Ref<TextureWidget>& picture, const Ref<Label>& name, int32_t title,
               bool atOwnSize)
{
    const bool isKnown = JsonDB::titleDBDict.has(title);
    picture->node()->setActive(isKnown);
    // Set for unknown titles too, which clears the name left by an earlier one.
    name->setText(wordsOnTitle(title));
    if (isKnown)
        showTitlePicture(picture, title, atOwnSize);
}
