#pragma once

#include "core/events/event_ear.h"
#include "core/time/slots.h"

#include <array>
#include <span>

class Guests;

// The activities that have a name in the side panel: rows of activity_name_configDB.
struct ActivityName {
    enum {
        question = 3,
        pangu = 5,
        guildBoss = 7,
        fairyMagicHegemony,
        threeBoundaryDuel,
        immortalWar,
        immortalWorldContending,
        guildWar,
        hotSpring = 14,
        boss = 17,
        wedding,
    };
    static Text of(int32_t activity);  // empty without a row
};

// A panel that another feature brings for the maps of its event.
struct HostedKind {
    enum Place { LeftTab, TopOfScreen };
    struct News {
        std::string_view event;   // if empty, the side panel itself calls the method
        std::string_view method;  // the method of the view that shows what the event brings
    };

    const char* panel;  // the panel's template
    const char* view;   // the class on the template's root
    const char* name;   // for the log
    Place place;
    int32_t activity;  // names the left tab, unless it is 0
    int32_t help;      // what the right tab explains, a row of HelpDB
    std::array<News, 7> news;
    const char* map = "";  // a part of its maps' ids; on other maps its events are ignored

    static std::span<const HostedKind> all();
    bool takesRanking() const;
    bool isAtHome() const;  // whether the player is on one of its maps
};

// The panel of a guest. It is made when the first news for it come, and destroyed when the player
// leaves the map.
class HostedPanel : public Object {
public:
    HostedPanel(const HostedKind& kind, Guests* host);

    const HostedKind& kind() const { return *kind_; }
    Ref<Component> view() const;  // none until the panel has come

    // Calls a method of the view, either now or when the panel has come.
    template<class... Args>
    void tell(std::string_view method, const Args&... args)
    {
        tell(Call{Text(method), {Value(args)...}});
    }
    void close();

private:
    struct Call {
        Text method;
        ValueList arguments;
    };

    void tell(const Call& call);
    void come(const Ref<Node>& blueprint);

    const HostedKind* kind_;
    Guests* host_;  // the owner of this object
    List<Ref<EventEar>> ears_;
    std::vector<Call> waiting_;
    LoadSlot load_{this};
    Ref<Node> panel_;
};
