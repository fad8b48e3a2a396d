/*
 * Connects an icon's view with the events of the game, and runs the icon from its first fill to
 * its end. bind sets the view's callbacks and the listeners; Create then stores a record in
 * mParam, places the icon and draws it. Later events redraw only the count or the tag, from the
 * record stored last, so they do nothing before the first Create. OnDestroy ends the listeners and
 * the tap timer, both of which would otherwise call into this object.
 */
#include "items/cells/pub_item_init_logic.h"

#include "config/json_db.h"
#include "core/global.h"
#include "engine/animation/tween.h"
#include "engine/widgets/scroll.h"
#include "net/changed_item.h"
#include "protocol/inter_protocol.h"
#include "tables/itemdefDB.h"

namespace LogicLibrary {

PubItemInitLogic::PubItemInitLogic() : ViewLogic("pubItemInit_Awake") {}

// The view owns this object, so its callbacks may hold a bare `this`.
void PubItemInitLogic::bind()
{
    // Wraps a method of this class as a callback that takes a Ref<Object>, which is the one shape
    // that the view's six callbacks share.
    const auto step = [this](auto method) {
        return [this, method](const Ref<Object>& param) { (this->*method)(param); };
    };
    Data->LogicCreate = step(&PubItemInitLogic::Create);
    Data->LogicOn_Click = step(&PubItemInitLogic::On_Click);
    Data->LogicScaleToMin = step(&PubItemInitLogic::ScaleToMin);
    Data->TryPlayEffect = step(&PubItemInitLogic::PlayEffect);
    Data->LogicCreateGodHoodEffect = step(&PubItemInitLogic::CreateGodHoodEffect);
    Data->LogicOnDestroy = step(&PubItemInitLogic::OnDestroy);
    listen("pubItemInit_RefreshTag", &PubItemInitLogic::refreshTag);
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &PubItemInitLogic::levelChanged);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &PubItemInitLogic::onItemChange);
    listen(InterMsg::InterProtocol::cNotifyGameMoneyChange, &PubItemInitLogic::onMoneyChange);
}

bool PubItemInitLogic::isOwn(const Ref<Object>& view) const
{
    return Data && view == Data;
}

void PubItemInitLogic::Create(const Ref<Object>& param)
{
    if (!Data)
        return;
    // The god-hood display belongs to the item shown before, so it goes before the new record is
    // read.
    dropGodHood();
    mParam = param.as<ItemParam>();
    const Ref<Node> icon = Data->node();
    // The parent is changed before the scale and the position, which are relative to it. A record
    // without a parent leaves the icon where it stands.
    if (mParam->mParent && icon->parent() != mParam->mParent)
        icon->setParent(mParam->mParent);
    icon->setLocalScale(mParam->mLocalScale);
    icon->setLocalPosition(mParam->mLocalPos);
    if (mParam->mTypeID <= 0 && mParam->otherQuality <= 0)
        return showEmpty();
    showFace();
    popUp();
    linkDrag();
}

void PubItemInitLogic::popUp()
{
    // Only a scale of exactly 0.1 on all axes starts the effect. With Anim2Scale at 1, the icon
    // grows to 1.2 in 0.4 seconds, and ScaleToMin then brings it back to 1 in 0.2 seconds.
    if (mParam->mLocalScale != Vec3{0.1f, 0.1f, 0.1f})
        return;
    // A refill can come while the icon is still popping up, and the old tween would work against
    // the new one.
    Data->StopTweens();
    Tweens::scale(Data->node(), mParam->Anim2Scale * 1.2f, 0.4f)
        ->ease(Ease::Linear)
        ->onComplete({Data, &PubItemInitData::ScaleToMin});
}

void PubItemInitLogic::ScaleToMin(const Ref<Object>& view)
{
    if (isOwn(view) && mParam)
        Tweens::scale(Data->node(), mParam->Anim2Scale, 0.2f)
            ->ease(Ease::Linear)
            ->onComplete({Data, &PubItemInitData::ScaleOver});
}

// Lets a drag on the icon move the outer list too. The frame's first DragScroll moves the list that
// the icon stands in.
void PubItemInitLogic::linkDrag()
{
    const Ref<ScrollView>& outer = mParam->secondScrollView;
    if (!outer)
        return;
    const Ref<Node> frame = Data->mQua->node();
    // Refills must not pile up links. A second link is pointed at the new outer list, and a single
    // link gets a companion only if it moves some other list.
    const List<Ref<DragScroll>> links = frame->components<DragScroll>();
    if (links.size() > 1)
        links[1]->view = outer;
    else if (links.empty() || links[0]->view != outer)
        frame->add<DragScroll>()->view = outer;
}

void PubItemInitLogic::onItemChange(const ChangedItem& change)
{
    // The count follows only changes that come from the server, and only if the record asks for it
    // with freshNum.
    if (Data && mParam && mParam->freshNum && change.fromServer)
        showCount();
}

void PubItemInitLogic::onMoneyChange()
{
    if (Data && mParam && mParam->freshNum)
        showCount();
}

void PubItemInitLogic::refreshTag()
{
    // Needs an item in the record itself, whereas levelChanged also accepts the hero's item at
    // mPos.
    if (Data && mParam && mParam->ShowTag && mParam->mItem)
        showTag(mParam->mItem);
}

void PubItemInitLogic::levelChanged()
{
    if (Data && mParam && mParam->ShowTag)
        showTag(shownItem());
}

void PubItemInitLogic::PlayEffect(const Ref<Object>& view)
{
    if (!isOwn(view) || Data->tryPlayEffectName.empty())
        return;
    const Ref<Node> holder = Data->ItemEffectParent->node();
    // Only one effect plays at a time, so the earlier nodes go before the new load starts.
    for (const Ref<Node>& earlier : holder->children())
        destroy(earlier);
    holder->setActive(true);
    // The name is copied, because tryPlayEffectName may hold another one by the time the load
    // ends.
    const auto keep = [this, name = Data->tryPlayEffectName](const Ref<Node>& effect) {
        effectPool.set(name, effect);
    };
    Global::LoadEffect(Data->tryPlayEffectName, Data->ItemEffectParent,
                       effectLoad.await(keep, [](const Ref<Node>& late) { destroy(late); }));
}

void PubItemInitLogic::CreateGodHoodEffect(const Ref<Object>& view)
{
    if (!isOwn(view) || !mParam || !mShenHunItem)
        return;
    const Ref<itemdefDB> row = JsonDB::Get_itemdefDB(mParam->mTypeID);
    // The display stays if its node bears the row's _res_name; if the type has no row, it stays
    // too.
    if (row && mShenHunItem->name() != row->_res_name)
        dropGodHood();
}

void PubItemInitLogic::dropGodHood()
{
    // The exchange empties the member as the node is destroyed, so a second call finds nothing to
    // do.
    if (mShenHunItem)
        destroy(std::exchange(mShenHunItem, nullptr));
}

void PubItemInitLogic::LoadDone()
{
    if (Data)
        Data->ItemTex->setSize(62, 62);
}

// The picture and the effects needn't be cleared, since they end with their nodes.
void PubItemInitLogic::OnDestroy(const Ref<Object>& view)
{
    if (!isOwn(view))
        return;
    unlistenAll();
    mWaitForDbClickCor.stop();
    dropGodHood();
    effectPool.clear();
}

}
