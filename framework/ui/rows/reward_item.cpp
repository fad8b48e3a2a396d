/*
 * Shows an item's picture, count and quality frame. Both ways to set an item first look up its
 * definition and then meet in setIcon(), which stores name and type, requests the picture and
 * picks the frame. The stored type serves the click, and the stored path tells whether a picture
 * has to be loaded again. setEmpty() turns clicks off until the next item is set.
 */
#include "ui/rows/reward_item.h"

#include "assets/cache/assets_manager.h"
#include "core/ask_game.h"
#include "core/events/event_bus.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "engine/widgets/label.h"
#include "net/client_state.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/panels/interface_root.h"

// Searches the known items one by one and returns the first whose name matches exactly, or null.
static Ref<itemdefDB> itemNamed(const Text& name)
{
    for (const auto& entry : ClientState::mItemDesp2)
        if (entry.value->DB->_name == name)
            return entry.value->DB;
    return nullptr;
}

// "w" stands for ten thousand, "e" for a hundred million.
static Text shortCount(const Text& count)
{
    // A count of "0" shows no number at all. Otherwise 9999 stays as it is, 25000 becomes "2.5w"
    // and 150000000 becomes "1.5e".
    if (count == "0")
        return {};
    const int32_t number = BQUtil::ParseInt(count);
    if (number >= 100'000'000)
        return decimalText(float(number) / 1e8f, 1, 1) + "e";
    if (number >= 10'000)
        return decimalText(float(number) / 1e4f, 1, 1) + "w";
    return std::to_string(number);
}

void RewardItem::onStart()
{
    if (const Ref<Atlas> atlas = Global::AtlasDic.get("ItemQuaA1"))
        for (const Ref<Sprite>& sprite : mItemSprite)
            sprite->setAtlas(atlas);
}

void RewardItem::AutoSetData(int32_t typeID, const Text& count)
{
    const auto definition = ClientState::TryGetItemDesp(typeID);
    if (!definition)
        return;
    const Ref<itemdefDB>& item = definition->DB;
    setIcon(AssetsManager::data_GoodIconPath + std::to_string(item->_icon_id), item->_name, count,
            item->_item_id);
}

void RewardItem::AutoSetData(const Text& url, const Text& name, const Text& count)
{
    // The picture comes from the caller's path here, not from the item's own icon.
    if (const Ref<itemdefDB> item = itemNamed(name))
        setIcon(url, item->_name, count, item->_item_id);
}

void RewardItem::setIcon(const Text& url, Text name, const Text& count, int32_t typeID)
{
    // The count is shown again only if setEmpty() had hidden it.
    if (std::exchange(isEmpty, false) && NumLab)
        NumLab->node()->setActive(true);
    std::erase_if(name, [](char c) { return c == '\n' || c == '\r' || c == '\t'; });
    mName = name;
    mTypeID = typeID;
    showPicture(url);
    if (NumLab)
        NumLab->setText(shortCount(count));
    showFrame();
    Game::addItemTag(Img, typeID);
}

void RewardItem::showPicture(const Text& url)
{
    // The path is stored even if there is no widget to load it into.
    const bool isNew = std::exchange(mUrl, url) != url;
    if (!Img || !mLoading)
        return;
    // The mark doubles as the decision to load: the same path with a texture in place needs no
    // request, while a widget without a texture gets one even for the same path.
    mLoading->setActive(isNew || !Img->mainTexture());
    if (!mLoading->active())
        return;
    const auto request = make<UITextureParam>(node());
    request->texturePath = url;
    request->texture = Img;
    request->isMakePixelPerfect = true;
    // The mark goes away on failure too, or it would stay over the icon for good.
    const auto hideMark = [mark = mLoading] { mark->setActive(false); };
    request->loadDoneAction = {mLoading, hideMark};
    request->loadFailedAction = {mLoading, hideMark};
    UITextureManager::Instance().LoadTexture(request);
}

void RewardItem::showFrame()
{
    const Ref<itemdefDB> item = itemNamed(mName);
    // An item that isn't found by its name counts as quality 0. The code is stored before the
    // check, so it is also there for an icon without a frame sprite.
    EffectColor = Game::qualityEffect(item ? item->_quality : 0);
    if (!mEffectSP)
        return;
    mEffectSP->node()->setActive(!EffectColor.empty());
    mEffectSP->setAtlas(InterfaceRoot::current()->Res_ItemEffect);
    Game::showQualityEffect(mEffectSP, EffectColor, 68);
}

void RewardItem::setEmpty()
{
    // The picture and the type stay as they were; the flag is what keeps a click from showing the
    // old item.
    isEmpty = true;
    SceneNodeExpand::BQHide(mLoading);
    if (NumLab)
        NumLab->node()->setActive(false);
}

void RewardItem::ClearData()
{
    UITextureManager::Instance().ClearTexture(Img);
}

void RewardItem::onClick()
{
    if (!isEmpty)
        Global::ShowItemTips(mTypeID);
}
