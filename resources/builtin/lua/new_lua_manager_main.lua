-- Runs first in every new environment of scripts.

local protobuf = require 'protobuf.c'

-- Takes the binary form of .proto files, so that scripts can read and write their messages.
function RegisterProtobuf(descriptions)
    protobuf.register(descriptions)
end

-- Three methods of the client write into their arguments, which a script wouldn't see. To scripts,
-- they return what they write.

rawset(client.CheckFuncHelper, 'CheckClickTime', function(last)
    local now = client.RealTime.time()
    if last > 0 and last + 0.3 >= now then return false, last end
    return true, now
end)

rawset(client.StringHelper, 'AddString', function(value, text)
    return client.StringHelper.BuildString(text, value)
end)

rawset(client.LogicLibrary.TaskUtil, 'GetRynamicReward', function(content, exp, gold)
    local level = client.Global.mInterClient.mMainCharacter.mLevel
    for low, high, levelExp, levelGold in content:gmatch('(%d+);(%d+)#(%d+);(%d+)') do
        if level >= tonumber(low) and level <= tonumber(high) then
            return tonumber(levelExp), tonumber(levelGold)
        end
    end
    return exp, gold
end)
