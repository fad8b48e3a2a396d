/*
 * Keeps the list of contacts for both tabs of the social window. The list comes from
 * Contacts::relations() or Contacts::partners(), is sorted and shown as rows, and is then updated
 * one contact at a time as changes arrive. Requestor has to run before Init, because it sets
 * mType, by which showsRelations tells the tabs apart. The list and the conversation share
 * nowFriendID: 0 means that none is open, and showContacts may then open the first contact.
 */
#include "social/friends/friend_data.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/widgets/panel.h"
#include "guides/guide_to.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "social/friends/add_friend_panel.h"
#include "social/friends/friend_item.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/panels/full_shield_window_msg.h"
#include "ui/panels/interface_root.h"
#include "ui/panels/ui_manager.h"
#include "ui/tips/small_tips.h"

using InterMsg::InterProtocol;

// Indexed by mNowPage. The notices in showEmptyNotice and the blacklist page in canTalk follow the
// same order, so they must change with it.
static constexpr int32_t relationOfPage[] = {FriendData::FRIENDS, FriendData::ENEMY,
                                             FriendData::BLACKLIST};

void FriendData::onCreate()
{
    listen(InterProtocol::cResFriendChange, &FriendData::ChangeInfo);
    listen(LocalMsgType::DELETE_FRIEND, &FriendData::DeleteFriend);
    listen(InterProtocol::S_C_Been_Friend_By, &FriendData::RefreshRP);
    listen("FriendData_RefreshRP", &FriendData::RefreshRP);

    listen("sendFriendMsg", &FriendData::AddMsg);
    listen("FriendData_GetBiaoQingName", &FriendData::GetBiaoQingName);
    listen("FriendData_GetIconName", &FriendData::GetBagOrZhanChongName);
    listen("ChatBag_PageUp", &FriendData::PageUp);
    listen("ChatBag_PageDown", &FriendData::PageDown);
    mSoundBtn->events().dragOut = {this, &FriendData::DragOut};
}

void FriendData::onStart()
{
    InitGuide();
    RefreshRP();
}

void FriendData::onDestroy()
{
    // Only the message is sent, since the button that EndSoundRecording would reset is going away
    // too.
    if (isRecording)
        MsgDispatch::SendMsg("EndSoundRecording", {}, true);
}

void FriendData::Requestor(const Ref<FullShieldWindowMsg>& menu)
{
    mType = menu->menuUid;
    mButtons->setActive(showsRelations());

    // The list of relations is shorter by 126, as mButtons is shown only on that tab.
    const int32_t height = showsRelations() ? 464 : 590;
    leftBg->setHeight(height + 12);
    mFriendList->node()->component<Panel>()->setBaseClipRegion({0, 0, 340, float(height)});
    if (showsRelations())
        SeleteButton("0");
}

void FriendData::Init(const Value& param)
{
    // Without a parameter, the RoleParam of an earlier call stays in force.
    if (param)
        RoleParam = param.to<ValueMap>();
    if (!showsRelations())
        GetPrivateRole(RoleParam);
}

void FriendData::SeleteButton(const Text& page)
{
    // Text that isn't a number becomes -1 and is ignored, like any page outside 0 to 2.
    const int32_t wanted = BQUtil::ParseInt(page, -1);
    if (wanted < 0 || wanted >= std::ssize(relationOfPage))
        return;
    mNowPage = wanted;
    markTabs(Button_sprite, mNowPage);
    // This sets nowFriendID to 0, so that showContacts can open the first contact of the new page.
    closeConversation();
    RefreshFriend(relationOfPage[mNowPage]);
}

void FriendData::RefreshFriend(int32_t relation)
{
    contacts = Contacts::relations().values();
    // A contact without a "title" has no number to compare, so it differs from every relation and
    // is dropped.
    contacts.removeIf(
        [&](const ValueMap& contact) { return Contacts::number(contact, "title") != relation; });
    showSorted();
}

void FriendData::GetPrivateRole(const ValueMap& wanted)
{
    // The partners from before a lost connection come back.
    UIMsgReceive& kept = *Global::uiMsgReceive;
    const Map<int64_t, ValueMap> partners = Contacts::partners();
    // Saved partners are taken over only if they belong to the character now in play. An entry
    // that already exists wins over the saved one, and the reset afterwards keeps them from being
    // merged twice.
    if (kept.mPlayerRoleId > 0 &&
        kept.mPlayerRoleId == Global::mInterClient->mMainCharacter->roleID) {
        for (const auto& saved : kept.mListPrivate)
            if (!partners.has(saved.key))
                partners.set(saved.key, saved.value);
        kept.mPlayerRoleId = 0;
        kept.mListPrivate = {};
    }

    contacts = partners.values();
    if (!wanted.empty()) {
        const int64_t role = Contacts::roleOf(wanted);
        // Somebody who isn't a partner yet is added to this page's list. Contacts::meet is called
        // only when the player sends a line or starts a recording.
        if (!partners.has(role))
            contacts.add(wanted);
        // Opened before showSorted, or showContacts would find no open conversation and could open
        // the first contact instead.
        ShowNowFriendData(wanted.at("name").to<Text>(), role);
    }
    showSorted();
}

// Puts contacts first who are online, and then those whose characters fight by themselves.
int32_t FriendData::FriendSort(const ValueMap& left, const ValueMap& right)
{
    // The tuple is compared from left to right, so a later value counts only if all earlier ones
    // are equal. State 1 with level 10 beats state 0 with level 90. A missing value counts as -1,
    // below 0.
    const auto rank = [](const ValueMap& contact) {
        const auto value = [&](const char* key) {
            return Contacts::number(contact, key).value_or(-1);
        };
        const int32_t state = value("online_state");
        return std::tuple(state == 1, state == 2, value("loveValue"), value("intimacy"),
                          value("level"));
    };
    // Gives -1 if the left contact ranks higher, 1 if it ranks lower and 0 for a tie, so higher
    // ranks come first in the list.
    return (rank(left) < rank(right)) - (rank(left) > rank(right));
}

void FriendData::ChangeInfo(const ValueMap& contact)
{
    const int64_t role = Contacts::roleOf(contact);
    const int32_t place = placeOf(role);
    // On the relations tab the new title decides: an enemy who becomes a friend leaves the
    // enemies' page, and is added if the friends' page is open. The private tab only updates
    // contacts that it already lists.
    const bool belongs = showsRelations()
                             ? Contacts::number(contact, "title") == relationOfPage[mNowPage]
                             : place >= 0;
    if (!belongs)
        return removeContact(role);
    if (place < 0)
        contacts.add(contact);
    else
        contacts[place] = contact;
    // The record may bring a new name, which the open conversation shows as well.
    if (role == nowFriendID)
        showPartner(contact.at("name").to<Text>());
    showContacts();
    if (place < 0)
        mFriendList->resetPosition();
}

void FriendData::DeleteFriend(int64_t role)
{
    removeContact(role);
}

void FriendData::RefreshRP()
{
    mReqFriendRP->setActive(!Global::uiMsgReceive->mAllReqFriendInfoDic.empty());
}

void FriendData::InitGuide()
{
    if (isLedHere(GuideIdentify::GuideSociality, GuideIdentify::GuidePanelSociality))
        guideTo(GuideIdentify::GuideSocialityInAddFriend, mButtons->find("AddFriend_Button"),
                {this, &FriendData::AddFriend}, After::NextStep);
}

void FriendData::AddFriend()
{
    const auto panel = Global::AddWidget<AddFriendPanelData>(node(), mAddFriendPanel);
    // With a page at depth 30, the added panel gets 40 and its list 41, so each lies above the one
    // before.
    const int32_t depth = node()->above<Panel>()->depth() + 10;
    panel->node()->component<Panel>()->setDepth(depth);
    panel->mFriendItemList->node()->component<Panel>()->setDepth(depth + 1);
    MsgDispatch::SendMsg("FriendData_AddFriend", {}, true);
}

void FriendData::OpenFriendApply()
{
    UIManager::Open("friendapplypanel", "");
}

bool FriendData::showsRelations() const
{
    return mType == "1296";
}

// Gives the index in contacts, or -1 if the role isn't listed. The index holds only until the list
// is next changed or sorted.
int32_t FriendData::placeOf(int64_t role) const
{
    for (int32_t place = 0; place < contacts.size(); ++place)
        if (Contacts::roleOf(contacts[place]) == role)
            return place;
    return -1;
}

// Returns the record of the relation if there is one, because it tells most.
ValueMap FriendData::contactOf(int64_t role) const
{
    const int32_t place = placeOf(role);
    return Contacts::relations().get(role, place < 0 ? ValueMap() : contacts[place]);
}

void FriendData::pageClick(const Ref<Node>& tab)
{
    SeleteButton(std::to_string(Button_sprite.indexOf(tab->component<Sprite>())));
}

void FriendData::showSorted()
{
    contacts.sort(
        [](const ValueMap& left, const ValueMap& right) { return FriendSort(left, right) < 0; });
    showContacts();
    mFriendList->resetPosition();
}

// Opens the first contact if none is open, unless the input field holds words. They were meant for
// a contact who is gone, so the player chooses himself who gets them.
void FriendData::showContacts()
{
    if (nowFriendID == 0 && !contacts.empty() && mInput->value().empty())
        ShowNowFriendData(contacts.front().at("name").to<Text>(),
                          Contacts::roleOf(contacts.front()));
    // The rows are filled in portions of six per frame, which spreads the work for a long list.
    showRows<FriendItemData>(mFriendParent, mFriendItem, contacts,
                             [this](FriendItemData& row, const ValueMap& contact, int32_t place) {
                                 row.GetData(Ref<FriendData>(this), contact, place);
                             },
                             {.perFrame = 6});
    showEmptyNotice();
}

void FriendData::removeContact(int64_t role)
{
    const int32_t place = placeOf(role);
    if (place < 0)
        return;
    contacts.removeAt(place);
    // The contact has already left the list here, so once the conversation is closed, showContacts
    // can't open the same one again.
    if (role == nowFriendID)
        closeConversation();
    showContacts();
    mFriendList->resetPosition();
}

void FriendData::showEmptyNotice()
{
    None_tf->setActive(contacts.empty());
    if (!contacts.empty())
        return;

    const Text ofPages[] = {Global::GetTip("F_no_friend"), Global::GetTip("F_D_11605"),
                            Global::GetTip("F_D_11606")};
    const Text notice = showsRelations() ? ofPages[mNowPage] : Global::GetTip("F_D_11604");
    // The notice is made once and afterwards only gets new text. If AddNotEnoughTips returns
    // nothing, noneData stays empty and the next call tries again.
    if (noneData)
        noneData->SetTips(notice);
    else if (const Ref<Node> made = InterfaceRoot::current()->AddNotEnoughTips(notice, None_tf))
        noneData = made->component<NotEnoughTipsData>();
}
