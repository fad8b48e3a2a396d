#pragma once

#include <google/protobuf/descriptor.h>

#include <map>
#include <string>
#include <vector>

namespace schema {

using GeneratedFiles = std::map<std::string, std::string>;  // content by file name

// The headers and sources for the files of one folder of the schema. Messages share a header for
// each file; every table row has one of its own.
GeneratedFiles write(const std::vector<const google::protobuf::FileDescriptor*>& files,
                     const std::string& folder);

}
