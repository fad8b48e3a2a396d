/*
 * Keeps the offers of other players and lists them with the newest on top. An offer arrives as one
 * text, passes AddParam into the shared paramList, and RefreshView builds the rows from there. The
 * view forwards its events to JYLPanelLogic, which refreshes the list and decides at the end
 * whether the offers count as declined. The list is emptied when the panel is destroyed.
 */
#include "social/player_offers/player_offers.h"

#include "core/ask_game.h"
#include "core/global.h"
#include "core/text/players_words.h"
#include "engine/widgets/scroll.h"
#include "net/inter_client.h"
#include "tasks/xml_data_parse.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

namespace {

// The order is that of the fields in an offer's text. OfferFields comes last and so equals their
// number, 6.
enum OfferField {
    OfferPortrait,
    OfferSender,
    OfferFirst,
    OfferSecond,
    OfferDescription,
    OfferLink,
    OfferFields
};
constexpr int32_t mostOffers = 10;

List<Text> fieldsOfOffer(const Text& content)
{
    return fieldsWithWords(content, OfferFields);
}

}

Ref<JYLPanelData::LoadJYLPanelParam> JYLPanelData::MakeJYLPanelParam(const ValueMap& message,
                                                                     const Text& data)
{
    const auto entry = make<LoadJYLPanelParam>();
    entry->content = data;
    entry->seed = message.at("seed").to<int32_t>();
    return entry;
}

// An offer with fewer than six fields is dropped. An older one of the same sender goes before the
// list is measured: if the sender is already among ten offers, nine remain and nobody else's is
// lost. A new sender pushes out the oldest instead.
void JYLPanelData::AddParam(const Ref<LoadJYLPanelParam>& entry)
{
    const List<Text> fields = fieldsOfOffer(entry->content);
    if (fields.size() < OfferFields)
        return;
    paramList.removeIf([&](const Ref<LoadJYLPanelParam>& older) {
        // Entries in the list have passed the size test above, so they have a sender field.
        return fieldsOfOffer(older->content)[OfferSender] == fields[OfferSender];
    });
    if (paramList.size() == mostOffers)
        paramList.removeAt(0);
    paramList.add(entry);
}

void JYLPanelData::AddMsg(const Ref<LoadJYLPanelParam>& entry)
{
    MsgDispatch::SendMsg("jYLPanel_AddMsg",
                         ValueMap{{"this", Ref<JYLPanelData>(this)}, {"param", entry}}, true);
}

// clang-format off
void JYLPanelData::ClearParam() { paramList.clear(); }
void JYLPanelData::onCreate() { pairWith("JYLPanelLogic", "jYLPanel_Awake"); }
void JYLPanelData::onStart() { tellLogic("jYLPanel_Start"); }
void JYLPanelData::onDestroy() { tellLogic("jYLPanel_OnDestroy"); }
void JYLPanelData::ClickItem() { tellLogic("jYLPanel_ClickItem"); }
void JYLPanelData::OnCloseClick() { tellLogic("jYLPanel_OnCloseClick"); }
// clang-format on

void JYLItem::Init(const Ref<JYLPanelData>& view, const Text& content, int32_t dialogSeed)
{
    // Reads the fields without a test and relies on AddParam to have kept out short offers.
    const List<Text> fields = fieldsOfOffer(content);
    panel = view;
    seed = dialogSeed;
    buttonEvent = fields[OfferLink];
    spriteHead->setSpriteName(fields[OfferPortrait]);
    labelName->setText(fields[OfferSender] +
                       Global::GetTip("JYLI_11484", fields[OfferFirst], fields[OfferSecond]));
    labelDesc->setText(fields[OfferDescription]);
}

void JYLItem::OnItemClick()
{
    // Has to come before the panel closes: it sets isClickItem, without which end would decline
    // the offers although one was chosen.
    panel->ClickItem();
    XmlDataParse::mInstance->ParseLinkText(buttonEvent, {}, false, seed);
    UIManager::Close("jylpanel");
}

namespace LogicLibrary {

JYLPanelLogic::JYLPanelLogic() : ViewLogic("jYLPanel_Awake") {}

void JYLPanelLogic::bind()
{
    listenToView("jYLPanel_Start", &JYLPanelLogic::start);
    listenToView("jYLPanel_AddMsg", &JYLPanelLogic::AddMsg);
    listenToView("jYLPanel_ClickItem", &JYLPanelLogic::ClickItem);
    listenToView("jYLPanel_OnCloseClick", &JYLPanelLogic::OnCloseClick);
    listenToView("jYLPanel_OnDestroy", &JYLPanelLogic::end);
}

void JYLPanelLogic::start()
{
    JYLPanelData::Instance = Data;
    RefreshView();
}

void JYLPanelLogic::RefreshView()
{
    using Entry = Ref<JYLPanelData::LoadJYLPanelParam>;
    // The copy is needed because reverse changes the list itself, while AddParam relies on the
    // oldest offer being first in paramList.
    const List<Entry> newestFirst = JYLPanelData::paramList.clone();
    newestFirst.reverse();
    showRows<JYLItem>(
        Data->itemTransform, Data->itemBlueprint, newestFirst,
        [this](JYLItem& row, const Entry& entry) { row.Init(Data, entry->content, entry->seed); });
    Data->itemTransform->above<ScrollView>()->resetPosition();
    // With three offers this reads "[ff0000]3[-]/10", where only the 3 is red.
    Data->labelNumber->setText("[ff0000]" + std::to_string(newestFirst.size()) + "[-]/" +
                               std::to_string(mostOffers));
}

void JYLPanelLogic::AddMsg(const ValueMap& news)
{
    JYLPanelData::AddParam(news.at("param").to<Ref<JYLPanelData::LoadJYLPanelParam>>());
    RefreshView();
}

void JYLPanelLogic::ClickItem()
{
    isClickItem = true;
}

void JYLPanelLogic::OnCloseClick()
{
    UIManager::Close("jylpanel");
}

// Runs when the view is destroyed, whichever way it was closed. The link that declines is run only
// if no offer was clicked and both the link parser and the connection still exist.
void JYLPanelLogic::end()
{
    JYLPanelData::Instance = nullptr;
    JYLPanelData::ClearParam();
    if (!isClickItem && XmlDataParse::mInstance && Global::mInterClient)
        Game::runLink("event:clienttalk_cancel10112");
}

}
