/*
 * Sets a quiet stage for the tests of pets: SetUp() removes the guides, raises the player to level
 * 60 and silences the server, so that a test gives the answers itself. openPage() and openPet()
 * throw away the requests that opening causes, which leaves only those of later taps to be
 * counted.
 */
#pragma once

#include "config/json_db.h"
#include "growth/pets/pet_system_logic.h"
#include "messages/Slave.h"
#include "sandbox/growth/pets/pet_server.h"
#include "settings/functions/system_open_util.h"
#include "tests/kit/playing.h"

// The window of pets, before a server that says only what the test says. The player has the pets
// that keep() gives him.
struct PetPages : Playing {
    enum Function { Pets = 1088, Equipment = 1089, Fetters = 1091, SoulSkills = 1239 };
    enum Pet { Fox = 1, Turtle, SnowFox };
    using Kennel = sandbox::Kennel;

    static Ref<LogicLibrary::PetSystemLogic> logic()
    {
        return ModelManager::Get<LogicLibrary::PetSystemLogic>();
    }
    static Ref<LogicLibrary::PetData> pet(int32_t id) { return logic()->petDataDict.at(id); }

    void keep(const std::map<int32_t, Kennel::Pet>& pets)
    {
        // Replaces the whole kennel, so a pet that is not in the map is lost. The state must be
        // set first, because the message is described from it.
        session().role->state<Kennel>() = {pets};
        tell(1, sandbox::PetServer::describeAll(*session().role));
    }
    void openPage(Function function)
    {
        SystemOpenUtil::OpenPanel(function);
        frames();
        requests();
    }
    void openPet(int32_t id)
    {
        openPanel("petequippanel",
                  ValueMap{{"curPetData", pet(id)}, {"dataList", logic()->petDataDict.values()}});
        requests();
    }
    void tell(int32_t talk, const Ref<Object>& message) const { replyToWindow(38, talk, message); }

protected:
    using Playing::Playing;
    void SetUp() override
    {
        empty(JsonDB::guide_configDBDict);
        reachLevel(60);
        silenceServer();
        requests();
    }
};
