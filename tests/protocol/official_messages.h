#pragma once

#include <google/protobuf/message.h>

#include <functional>
#include <memory>
#include <string>

// Gives messages of the official library, by class name and seed, with random values, the extreme
// ones among them.
using OfficialMessages =
    std::function<std::unique_ptr<google::protobuf::Message>(const std::string&, uint32_t)>;

// Of one folder of the schema, messages or tables, as the library itself reads it. The client's
// codec must agree with them.
OfficialMessages officialMessages(const std::string& folder);
