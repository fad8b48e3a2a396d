/*
 * Builds the widgets of a laid-out window from their JSON entries and passes taps on. Labels,
 * buttons and sprites keep the link of their entry and hand it to the window's handler when
 * tapped. A check box has no handler; it puts its link into the button it was given, so the link
 * is sent only when that button is pressed. Item pictures have no link and load by way of
 * UITextureManager. Each init has to run before its widget is tapped.
 */
#include "tasks/dialogue/dialog_widgets.h"

#include "assets/cache/assets_manager.h"
#include "core/text/parse.h"
#include "engine/scene/collider.h"
#include "net/inter_client.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "tasks/dialogue/json_fields.h"
#include "tasks/xml_data_parse.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/panels/ui_texture_param.h"

static void setTappable(Widget& widget, bool isTappable)
{
    // The collider takes the widget's present size, so callers set text and size before this.
    widget.fitCollider();
    widget.node()->component<BoxCollider>()->setEnabled(isTappable);
}

void DialogLabel::init(const JsonFields& entry, const DialogEventHandler& window, bool scrolls)
{
    constexpr int32_t letftop = 11;
    handler = window;
    event_link = entry.text("event");
    Label& label = *node()->component<Label>();
    label.setText(entry.text("text"));
    if (entry.number("align") == letftop)
        label.setPivot(Pivot::TopLeft);
    label.setDepth(entry.number("depth", 1));
    label.setSize(entry.pixels("w", 750), entry.pixels("h", 320));
    // A scrolling label keeps its collider on even if the entry gives "collider" as 0.
    setTappable(label, scrolls || entry.number("collider") > 0);
}

void DialogLabel::onClick()
{
    handler(event_link);
}

void NewDialogButton::init(const JsonFields& entry, const DialogEventHandler& window)
{
    constexpr int32_t ownSize = 100;
    handler = window;
    event_link = entry.text("event");
    mTextImg->setSpriteName(entry.text("spname"));
    mTextImg->fitToPixels();
    mlabel->setText(entry.text("text"));
    mlabel->setFontSize(entry.pixels("fontsize", 26));
    if (!entry.text("bgname").empty())
        mBg->setSpriteName(entry.text("bgname"));
    // A size of 100 by 100, given or by default, stands for the sprite's own size. An entry with
    // 100 by 120 is stretched to just that.
    if (const int32_t w = entry.pixels("w", ownSize), h = entry.pixels("h", ownSize);
        w == ownSize && h == ownSize)
        mBg->fitToPixels();
    else
        mBg->setSize(w, h);
    mBg->fitCollider();
    mBg->node()->setLocalPosition({BQUtil::ParseFloat(entry.text("bgSpriteOffsetX")),
                                   BQUtil::ParseFloat(entry.text("bgSpriteOffsetY"))});
}

void NewDialogButton::receiveEvent(const Text& link)
{
    event_link = link;
}

void NewDialogButton::OnClick()
{
    // This comes before the handler, because it may shorten event_link. After "go_FlyEffect" the
    // handler receives "go", and a second press plays no effect unless a check box has set a new
    // link.
    PlayFlyEffect(event_link);
    handler(event_link);
}

// Shows the hero flying off if the link contains "_FlyEffect". That mark is removed, since the
// server doesn't expect it.
void NewDialogButton::PlayFlyEffect(const Text& link)
{
    if (const size_t mark = link.find("_FlyEffect"); mark != Text::npos) {
        XmlDataParse::mInstance->PlayFlyEffect();
        event_link = link.substr(0, mark);
    }
}

void DialogCheckBox::init(const JsonFields& entry, const Ref<NewDialogButton>& changeButton)
{
    GetBtton(changeButton);
    event_link = entry.text("event");
    caption_lbl->setText(entry.text("text"));
    CheckBox->setSize(entry.pixels("w", 50), entry.pixels("h", 50));
    CheckBox->fitCollider();
    // A box without a caption is hidden, so an entry with empty text offers no choice.
    node()->setActive(!entry.text("text").empty());
}

void DialogCheckBox::GetBtton(const Ref<NewDialogButton>& changeButton)
{
    Button = changeButton;
}

void DialogCheckBox::OnClick()
{
    // The box may have been given no button, and then a tap does nothing.
    if (Button)
        Button->receiveEvent(event_link);
}

// In the layout, "Ry" is a turn about the z axis, and "Rz" one about the y axis.
void DialogSpite::init(const JsonFields& entry, const DialogEventHandler& window)
{
    constexpr std::string_view atlases[] = {"GameUI", "GameUI2", "GameUI3", "GmaeUI4"};
    handler = window;
    event_link = entry.text("event");
    node()->setActive(!entry.text("alname").empty() && !entry.text("spname").empty());
    node()->setLocalEuler(
        {float(entry.number("Rx")), float(entry.number("Rz")), float(entry.number("Ry"))});
    Sprite& sprite = *node()->component<Sprite>();
    // The sprite name is set only for the atlases listed above. With another atlas the widget
    // keeps the sprite it has.
    if (std::ranges::count(atlases, entry.text("alname")))
        sprite.setSpriteName(entry.text("spname"));
    sprite.setDepth(entry.number("depth"));
    // Only when both sizes are 0 does the sprite take its own size. If just one is 0, both are set
    // as given.
    if (entry.pixels("w") == 0 && entry.pixels("h") == 0)
        sprite.fitToPixels();
    else
        sprite.setSize(entry.pixels("w"), entry.pixels("h"));
    setTappable(sprite, entry.number("spcolider") > 0);
}

void DialogSpite::onClick()
{
    handler(event_link);
}

void DialogTexture::init(int32_t itemType, int32_t depth)
{
    if (depth > 0)
        mTexture->setDepth(depth);
    // The spinner is switched on before loading starts, because loadDoneAction switches it off and
    // may run early if the picture is ready at once.
    doAutoRotation();
    const auto picture = make<UITextureParam>(node());
    picture->texturePath = AssetsManager::data_GoodIconPath +
                           std::to_string(InterClient::mItemDesp2.at(itemType)->DB->_icon_id);
    picture->texture = mTexture;
    picture->isMakePixelPerfect = true;
    picture->loadDoneAction = {this, [this] { LoadingTexture->setActive(false); }};
    UITextureManager::Instance().LoadTexture(picture);
}

void DialogTexture::doAutoRotation()
{
    LoadingTexture->setActive(true);
}
