#include "assets/cache/package_only.h"
#include "boot/login/login_controller.h"
#include "config/json_db.h"
#include "core/model_manager.h"
#include "engine/base/log.h"
#include "net/replies/reply.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "sandbox/server/session.h"
#include "tests/kit/client_test.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Every message of the server as it is on the wire. The readers take their widths from the members
// that they fill, so a member that changes its type would misread all that follows it.
//
//   b h i l   a number of 1, 2, 4, 8 bytes     u   an unsigned one of 4     z   a 0 of 4
//   s   a text     3i   iii     (ii)   a count and its records     #i[ii]   the two apart
struct Message {
    int32_t id;
    const char* fields;
    bool isHeard = true;  // as the event of its id, by a hero who is alone and has nothing
};
constexpr bool unheard = false;

// clang-format off
constexpr Message messages[] = {
    // The session, the own character and the world.
    {2, "i"}, {4, "i(l4is8i)"}, {6, "lisu3i"}, {8, "is"}, {10, "i"}, {11, "lsu6ili4l8iui"},
    {13, ""}, {15, "isi", unheard}, {16, "s"}, {17, "s"}, {102, "5i", unheard}, {103, "iiu3i"},
    {105, "ui"}, {108, "uu", unheard}, {110, "ii"}, {111, "u3iuii"}, {112, "3i"},
    {113, "il", unheard}, {115, "ui"}, {118, "ulssis7i5l16il19ilis7i"}, {120, "i(5is(i))", unheard},
    {121, "u5is(i)"}, {123, "ii"}, {124, "i"}, {126, "ii"}, {128, "7i"}, {130, "iisi"},
    {131, "i(ii)"}, {132, "uss"}, {134, "i"}, {141, "i"}, {142, "i"}, {144, "iiss"}, {146, "ii"},
    {150, "i"}, {152, "(i)"}, {156, "3i"}, {158, "", unheard}, {161, "ii#il[ls4isliisis5isi4l]"},
    {163, "usi"}, {165, "u4il7i", unheard}, {166, "u14i", unheard}, {167, "uii(i)", unheard},
    {168, "u3i", unheard}, {169, "ull3ili3l", unheard}, {170, "uii"}, {171, "u11i"}, {172, "3i"},
    {173, "ll6il22il12i"}, {174, "u4l"}, {175, "4i"}, {176, "ulli"}, {177, "ii4hi"}, {178, "3li"},
    {179, "iu"}, {180, "u4i"}, {181, "z", unheard}, {182, "iis"}, {183, "ii"}, {184, "siisi"},
    {185, "uii"}, {186, "isi"}, {187, "u3iuui"}, {188, "12i", unheard}, {189, "u9il", unheard},
    {190, "is"}, {191, "4i"}, {192, "i", unheard}, {193, "s", unheard}, {194, "is"}, {196, "s3i"},
    {198, "i"}, {199, "i"}, {200, "zi"}, {201, "il(il)"}, {203, "28i"}, {204, "iis"},
    {205, "i#i[i]"}, {206, "i"}, {208, "6i"}, {212, "9ili"}, {213, "uii", unheard},
    {216, "i(ii)", unheard}, {217, "iil10i"}, {219, "ziz"}, {220, "u(ii)"}, {221, "u(iil8il13i)"},
    {222, "(ii)"}, {224, "uu"}, {225, "s"}, {226, "(il)"}, {228, "(ii)"},
    // Chat.
    {602, "s"}, {603, "ulss"}, {605, "isss"}, {606, "uls4is4i"}, {608, "is"}, {609, "ls4is4i"},
    {611, "is"}, {612, "ls4is4i"}, {614, "is"}, {615, "ls4is4i"}, {617, "s"}, {618, "uliss4i"},
    {620, "isi"}, {621, "ul4iss5i"}, {623, "iis", unheard}, {624, "iil4iss4i", unheard},
    {625, "is"},
    // NPCs, treasures, guilds.
    {702, "uiiss"}, {703, "uiib"}, {704, "uiis"}, {707, "usi(7i)"}, {751, "ii(isi)", unheard},
    {782, "siis4iulil", unheard}, {784, "sissis5iliu4i(s10i)"}, {789, "si(ls5h4il8i)"},
    {791, "s(s)"}, {793, "s(s)"}, {798, "i(s)"}, {800, "is"}, {802, "(iissii)"}, {803, "s3iuil"},
    {804, "i", unheard}, {805, ""}, {808, "i(7i)"}, {809, ""}, {810, "5i"}, {812, "3i"},
    // Groups and friends.
    {882, ""}, {884, "(iils3iu5il)"}, {886, "ii"}, {889, "i"}, {891, "l"}, {893, ""},
    {895, "i(ls3i3l7is)"}, {896, "ls3i3l7is"}, {897, "ls3i3l7is", unheard}, {898, "l"},
    {901, "i(lslii)"}, {903, "l"}, {904, "li"}, {906, "(iilsiiliu3i)"}, {909, "i"}, {914, "3ili"},
    {916, ""}, {918, ""}, {919, "u"}, {920, "l"}, {922, "(lsliiu)"}, {928, "uisl"},
    {982, "ls6il3iss8i"}, {983, "ls4ilii"}, {985, ""},
    // Mail.
    {1001, "isi"}, {1003, "(i)"}, {1005, "(4i)"}, {1007, "iis"}, {1009, "s3i(3i)"}, {1011, "3i"},
    {1012, "(ii)"}, {1013, "5il7i"}, {1014, "15i"}, {1015, "3i(i)"}, {1016, "4i"},
    {1017, "3i(i(is))"}, {1018, "3i(i(il))"},
    // Camps, maps and their objects.
    {1051, "iis"}, {1052, "3isii"}, {1054, "i(isii)"}, {1055, "(i(isii))"}, {1071, "s4issi(i)"},
    {1072, "uis7ill4i"}, {1073, ""}, {1074, "u"}, {1075, "(i)"}, {1077, "i(i)", unheard},
    {1078, "ui"}, {1079, "5i", unheard}, {1080, "u5i(ii)"}, {1081, "ui", unheard}, {1082, "ui"},
    {1083, "u3i4l"}, {1084, "s4b", unheard}, {1085, "uss"}, {1086, "us"}, {1087, "sss3i", unheard},
    {1088, "usii", unheard}, {1089, "uii"}, {1090, "iis"}, {1091, "uiss"}, {1092, "u3hsss"},
    {1093, "is"}, {1094, "u3i"}, {1095, "usis", unheard}, {1096, "3i", unheard}, {1097, "ii"},
    {1098, "5is5i"}, {1099, "ii"}, {1100, "ii", unheard},
    // Trade and the market.
    {1181, "l10il", unheard}, {1182, "5il7i", unheard}, {1183, "15i", unheard},
    {1185, "4i", unheard}, {1186, "l13i", unheard}, {1187, "l3il6i", unheard},
    {1188, "li(i)", unheard}, {1189, "lii", unheard}, {1190, "s"}, {1191, "3is4i"},
};
// clang-format on

// Numbers are 1 and lists have two records, whatever their count says.
struct Writer {
    int lyingCount = -1;  // which one
    int counts = 0;
    ByteArray out;

    // Up to the end of a list; gives what follows it.
    const char* write(const char* fields)
    {
        while (*fields && *fields != ')' && *fields != ']') {
            char* field;
            const long times = std::max(std::strtol(fields, &field, 10), 1L);
            for (long i = 0; i < times; ++i)
                fields = writeField(field);
        }
        return fields + 1;
    }
    const char* writeField(const char* field)
    {
        switch (*field) {
        case 'b': out.write(int8_t(1)); break;
        case 'h': out.write(int16_t(1)); break;
        case 'i':
        case 'u': out.write(1); break;
        case 'l': out.write(int64_t(1)); break;
        case 'z': out.write(0); break;
        case 's': out.write("word"); break;
        case '#':
        case '(': out.write(counts++ == lyingCount ? INT32_MAX : 2); break;
        }
        if (*field != '(' && *field != '[')
            return field + 1;
        write(field + 1);
        return write(field + 1);
    }
};

struct AllReplies : ClientTest {
    static constexpr int32_t next = Id::cResFriendFresh;  // follows in the same frame
    std::vector<Text> errors;

    AllReplies()
    {
        usePackagedTables();  // a text that the local world lacks is an error too
        Log::deliver();
        Log::received().add({node, [this](const Text& line, const Text&, LogType type) {
                                 if (type == LogType::Error || type == LogType::Exception)
                                     errors.push_back(line);
                             }});
    }
    ~AllReplies() override
    {
        LoginController::ullRoleIDList.clear();
        LoginController::crossPlayName.clear();
        LoginController::crossPlayiMasterCrossServerID = 0;
        Global::ShiJieChatList.clear();
        ModelManager::Dispose();
#define TABLE(Key, Row) JsonDB::Row##Dict.clear();
        ALL_TABLES(TABLE)
#undef TABLE
    }

    // Hands it to a new client. Gives how many counts it had.
    int read(const Message& message, int lyingCount = -1)
    {
        destroyNow(client);
        connect();
        client->mMainCharacter->mID = 1;
        client->mMap->mGhosts.set(1, client->mMainCharacter);
        raised.clear();
        errors.clear();

        Writer writer{lyingCount};
        writer.out.write(int16_t(message.id));
        writer.write(message.fields);
        ByteArray frame(sandbox::finish(writer.out));
        frame.writeBytes(sandbox::message(next));
        client->readFrame(frame);
        Log::deliver();
        return writer.counts;
    }
    bool wasRaised(int32_t id) const
    {
        return std::ranges::find(raised, id, &Raised::id) != raised.end();
    }
};

TEST_F(AllReplies, AreReadToTheirLastByteAndHeard)
{
    for (const Message& message : messages) {
        SCOPED_TRACE(message.id);
        EXPECT_TRUE(Replies::find(message.id));
        read(message);
        EXPECT_THAT(errors, IsEmpty());
        ASSERT_FALSE(raised.empty());
        EXPECT_EQ(raised.back().id, next);
        raised.pop_back();
        EXPECT_EQ(wasRaised(message.id), message.isHeard);
    }
}

TEST_F(AllReplies, WithACountThatLiesEndTheirFrameInOneLine)
{
    for (const Message& message : messages)
        for (int count = read(message); count-- > 0;) {
            SCOPED_TRACE(message.id);
            read(message, count);
            EXPECT_THAT(errors, ElementsAre(HasSubstr("2147483647 records")));
            EXPECT_FALSE(wasRaised(next));
        }
}

}
