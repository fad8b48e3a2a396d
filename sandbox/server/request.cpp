/*
 * Reads a frame into a Request, filling system, number and payload for the features' two channels,
 * and checks the form in which the data came.
 */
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
        request.isEncoded = fields.rpos < fields.wpos;
    } else if (request.id == InterMsg::InterProtocol::cReqIconTalk) {
        Text map, parameter;
        fields.read(request.system, map, parameter);
        // Reads the leading digits only: "12;3" gives 12. Without a number at the start it stays
        // 0.
        std::from_chars(parameter.data(), parameter.data() + parameter.size(), request.number);
        request.payload.assign(parameter.begin(), parameter.end());
    }
    return request;
}

static bool isBlank(const Request& request)
{
    return request.isEncoded && request.payload == Bytes{0x0A, 0};
}

Text Request::text() const
{
    return isBlank(*this) ? Text() : Text(payload.begin(), payload.end());
}

void Request::expect(Form form) const
{
    // An empty payload fits Text whether it is encoded or not, and a Blank request fits Message
    // too.
    const bool fits = form == Form::Blank  ? isBlank(*this)
                      : form == Form::Text ? !isEncoded || payload.empty()
                                           : isEncoded;
    if (!fits)
        throw engine::Fault(system + " " + std::to_string(number) + " came in the wrong form");
}

}
