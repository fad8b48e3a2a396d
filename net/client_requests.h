#pragma once

#include "net/client_connection.h"

// What features ask of the game server: one method a message.
class ClientRequests : public ClientConnection {
public:
};
