#include "sandbox/actors/bonus_server.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/combat/health_server.h"
#include "tests/kit/playing.h"

using sandbox::Bonus, sandbox::BonusServer, sandbox::FeaturePowers, sandbox::CharacterServer,
    sandbox::HealthServer;
using testing::ElementsAre;

namespace {

// What growing is worth in the local world.
struct Strength : Playing {
    void gain(int64_t power) const
    {
        session().role->state<FeaturePowers>().byFeature["of the test"] += power;
        part<CharacterServer>().tellAttributes(session());
        frames();
    }
    std::vector<int64_t> body() const { return {hero().mMaxHp, hero().power, hero().denfence}; }
};

}

TEST_F(Strength, TwiceThePowerMakesTheVeteranTwiceAsStrong)
{
    EXPECT_THAT(body(), ElementsAre(30900, 3040, 1500)) << "as his level does";
    gain(hero().mAllce);
    EXPECT_THAT(body(), ElementsAre(61800, 6080, 3000));
    EXPECT_EQ(hero().mHp, 61800);

    part<HealthServer>().hurt(session(), 50000, {});
    gain(-hero().mAllce / 2);
    EXPECT_THAT(body(), ElementsAre(30900, 3040, 1500));
    EXPECT_EQ(hero().mHp, 1) << "nobody dies of taking something off";
}

TEST_F(Strength, APromiseInPercentRaisesWhatItNames)
{
    gain(hero().mAllce);
    part<BonusServer>().add([](const sandbox::Role&, Bonus kind) {
        return kind == Bonus::Health    ? 10
               : kind == Bonus::Attack  ? 20
               : kind == Bonus::Defence ? 30
                                        : 0;
    });
    gain(0);
    EXPECT_THAT(body(), ElementsAre(67980, 7296, 3900));
}

TEST_F(Strength, TheVeteransPowerCountsAllThatHeHas)
{
    const auto& powers = session().role->state<FeaturePowers>().byFeature;
    for (const char* feature : {"alchemy", "amulet", "beauties", "dragon balls", "dragon gods",
                                "flowers", "gods", "talents"})
        EXPECT_GT(powers.contains(feature) ? powers.at(feature) : 0, 0) << feature;
}
