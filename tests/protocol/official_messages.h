#pragma once

#include <google/protobuf/message.h>

#include <functional>
#include <memory>
#include <string>

// Returns a message of the official library, by class name and seed. Its values are random, also
// extreme ones.
using OfficialMessages =
    std::function<std::unique_ptr<google::protobuf::Message>(const std::string&, uint32_t)>;

// The library reads a folder of the schema by itself, "messages" or "tables". The client's codec
// must agree with the messages that it makes.
OfficialMessages officialMessages(const std::string& folder);
