#pragma once

#include "sandbox/server/server_part.h"

namespace SlaveMine {
struct awardInfo;
struct singleMineInfo;
}
struct SlaveMine_configDB;

namespace sandbox {

// The mines of all players, in which their pets dig. Other players may join until the digging ends.
// Then each player collects what his pet has found, except for what others have plundered.
class SlaveMineServer : public ServerPart {
public:
    struct Today {  // of one role
        int32_t opened = 0;
    };

    void onOpen() override;
    void onEnter(Session& session) override;
    void onTick(double seconds) override;

    void passTime(double seconds);  // for roads and tests

private:
    enum State { Gathering = 1, Digging, Finished };
    enum Flag { Joined = 1, MineIsFull, NothingToCollect, MayOpen, ListChanged, NoPetIsFree };

    struct Worker {
        int64_t role = 0;  // 0 for an invented player
        Text player;
        int32_t pet = 0, level = 1;
        double since = 0;
        // Found by an earlier pet of the player, and taken by plunderers.
        int32_t before = 0, stolen = 0;
    };
    struct Mine {
        int32_t key = 0;
        State state = Gathering;
        double stateEnds = 0, digsFrom = 0, digsUntil = 0;
        std::vector<Worker> workers;
        std::set<int64_t> plunderers;
    };

    void listKinds(Session& session);
    void checkOpening(Session& session, const Text& key);
    void open(Session& session, const Text& key);
    void listJoinable(Session& session);
    void join(Session& session, const Text& id);
    void listRich(Session& session);
    void plunder(Session& session, const Text& id);
    void listOwn(Session& session);
    void collect(Session& session, const Text& id);
    void listPets(Session& session, const Text& id);
    void changePet(Session& session, const Text& wish);
    void listRecords(Session& session);

    void openStrangers();
    Mine& add(int32_t key, State state);
    void startDigging(Mine& mine);
    void sendFinds(const Mine& mine);
    Mine* find(const Text& id);
    static Worker* workerOf(Mine& mine, const Session& session);
    int32_t freePetOf(const Session& session);  // the free pet of the highest level, or 0
    bool works(const Session& session, int32_t pet);
    Worker send(const Session& session, int32_t pet) const;
    int32_t eachTick(const Mine& mine, const Worker& worker) const;
    int32_t foundBy(const Mine& mine, const Worker& worker) const;
    Ref<SlaveMine::singleMineInfo> describe(int32_t id, const Mine& mine, const Session& session);
    template<class Wanted>
    void list(Session& session, int32_t talk, Wanted isWanted);
    static void tell(Session& session, Flag flag);
    void tellCollectable(Session& session);

    std::map<int32_t, Mine>& mines() const { return atHome<SlaveMineServer>().mines_; }
    double now() const { return atHome<SlaveMineServer>().time_; }

    // All servers use those of the home server.
    std::map<int32_t, Mine> mines_;
    int32_t lastId_ = 0;
    double time_ = 0;
};

}
