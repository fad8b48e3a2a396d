-- Runs first in every new environment of scripts.

local protobuf = require 'protobuf.c'

-- Takes the binary form of .proto files, so that scripts can read and write their messages.
function RegisterProtobuf(descriptions)
    protobuf.register(descriptions)
end
