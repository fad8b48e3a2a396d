#pragma once

#include <google/protobuf/compiler/importer.h>
#include <google/protobuf/dynamic_message.h>

#include <memory>
#include <random>
#include <string>

// The schema as the official library reads it, to compare the client's codec with.
class OfficialMessages {
public:
    explicit OfficialMessages(const std::string& folder);  // messages or tables

    // A message with random values, the extreme ones among them.
    std::unique_ptr<google::protobuf::Message> filled(const std::string& name, uint32_t seed);

private:
    void fill(google::protobuf::Message& message, int depth);
    void fillField(google::protobuf::Message& message,
                   const google::protobuf::FieldDescriptor& field, int depth);

    google::protobuf::compiler::DiskSourceTree sources_;
    google::protobuf::compiler::Importer importer_{&sources_, nullptr};
    google::protobuf::DynamicMessageFactory factory_;
    std::minstd_rand random_;
};
