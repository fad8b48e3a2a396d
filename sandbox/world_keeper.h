#pragma once

#include "net/socket/tcp_socket.h"

namespace sandbox {

// Holds the world of an account's players in a program of its own, `client --world PORT`. So
// whoever leaves, in whatever way, takes nothing from the others. Each of their programs has a line
// to it, and it ends when the last of them has gone. One that breaks off may be the last: its
// player finds his hero again for a minute.
class WorldKeeper : public Component {
public:
    static int holdWorld(int port);  // to its end; gives the program's status

    // What it says to who has started it. One that fails says neither.
    static constexpr const char *open = "open", *taken = "taken";

    // What a program says on its line when it comes, and when it ends as it should.
    enum Word : int16_t { Hello = 32001, Goodbye };
    static void say(TcpSocket& line, Word word);

protected:
    void onLateFrame() override;

private:
    void hear(int32_t word);

    bool hasPlayers_ = false;
    double secondsToCome_ = 30;  // for the first player
    int programs_ = 0;           // that haven't said goodbye
    bool hasLostOne_ = false;    // since the world is empty
    double lastSeen_ = 0;        // when somebody was here
};

}
