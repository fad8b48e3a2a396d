#include "sandbox/server/request.h"

#include "protocol/inter_protocol.h"

#include <charconv>

namespace sandbox {

Request Request::read(InterMsg::ByteArray& frame)
{
    Request request;
    request.id = frame.readShort();
    request.fields = frame.readBytes(frame.wpos - frame.rpos);

    InterMsg::ByteArray fields(request.fields);
    if (request.id == InterMsg::InterProtocol::cReqCommonLuaMsg) {
        fields.read(request.system, request.number);
        request.payload = fields.readBytes(fields.readInt());
    } else if (request.id == InterMsg::InterProtocol::cReqIconTalk) {
        Text map, parameter;
        fields.read(request.system, map, parameter);
        std::from_chars(parameter.data(), parameter.data() + parameter.size(), request.number);
        request.payload.assign(parameter.begin(), parameter.end());
    }
    return request;
}

}
