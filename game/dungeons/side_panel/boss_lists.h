#pragma once

#include "core/events/event_ear.h"

namespace LogicLibrary {
class FBTipCtrlLogic;
}
namespace ServerInfoProto {
struct SC_LeftBossWindow;
}
class Guests;
class HostedPanel;
struct BossKind;

// The bosses of a field map: the feature of the bosses tells of them, all or one, and brings the
// list that the left tab shows. The right one may show the ordinary monsters in the same list.
class BossLists : public Object, public Listener {
public:
    BossLists(LogicLibrary::FBTipCtrlLogic* host, Guests* guests);

    Text title() const;                   // of the left tab
    void showBosses(bool afterMonsters);  // again, as they are by now
    void showMonsters();
    void forget();

private:
    void takeAll(const BossKind& kind, const Value& bosses);
    void takeOne(const BossKind& kind, const Value& boss);
    void CrossServerBossUpdateInfo(const Ref<ServerInfoProto::SC_LeftBossWindow>& news);
    HostedPanel& panelOf(const BossKind& kind) const;
    void catchUp();  // with the time that has passed

    LogicLibrary::FBTipCtrlLogic* host_;
    Guests* guests_;  // which hold this
    List<Ref<EventEar>> ears_;
    const BossKind* kind_ = nullptr;  // that the map has
    Value bosses_;                    // of that kind
    int64_t toldAt_ = 0;              // in seconds since 1970
    Ref<ServerInfoProto::SC_LeftBossWindow> crossServerBosses_;
    Map<Text, int64_t> crossServerBossDateTimeDic;  // when they revive, in seconds since 1970
};
