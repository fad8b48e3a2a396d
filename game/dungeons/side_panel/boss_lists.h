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

// The bosses of a field map. Events tell of all bosses or of one, and the left tab shows them in a
// list that the bosses' feature brings. The right tab may show the ordinary monsters in the same
// list.
class BossLists : public Object, public Listener {
public:
    BossLists(LogicLibrary::FBTipCtrlLogic* host, Guests* guests);

    Text title() const;                   // the caption of the left tab
    void showBosses(bool afterMonsters);  // shows the bosses as they are by now
    void showMonsters();
    void forget();

private:
    void takeAll(const BossKind& kind, const Value& bosses);
    void takeOne(const BossKind& kind, const Value& boss);
    void CrossServerBossUpdateInfo(const Ref<ServerInfoProto::SC_LeftBossWindow>& news);
    HostedPanel& panelOf(const BossKind& kind) const;
    void catchUp();  // takes off the time that has passed meanwhile

    LogicLibrary::FBTipCtrlLogic* host_;
    Guests* guests_;  // the owner of this object
    List<Ref<EventEar>> ears_;
    const BossKind* kind_ = nullptr;  // the kind of bosses on this map
    Value bosses_;                    // the last news of all bosses of that kind
    int64_t toldAt_ = 0;              // when they were told, in seconds since 1970
    Ref<ServerInfoProto::SC_LeftBossWindow> crossServerBosses_;
    Map<Text, int64_t> crossServerBossDateTimeDic;  // when each boss revives, in seconds since 1970
};
