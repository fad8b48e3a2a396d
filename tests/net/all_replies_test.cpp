#include "assets/cache/package_only.h"
#include "net/replies/reply.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "sandbox/server/session.h"
#include "tests/kit/client_test.h"
#include "tests/kit/recorded.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Every message of the server as it is on the wire. The readers take their widths from the members
// that they fill, so a member that changes its type would misread all that follows it.
//
//   b h i l   a number of 1, 2, 4, 8 bytes     u   an unsigned one of 4     z   a 0 of 4
//   s   a text     3i   iii     (ii)   a count and its records
//   #i[ii]   a count, an i that stands between, and the records
struct Message {
    int32_t id;
    const char* fields;
    // Whether a hero who is alone and has nothing hears the message, as the event of its id.
    bool isHeard = true;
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

constexpr int32_t mark = 93;
constexpr char markedWord[] = "marked";

// Writes a message. Its numbers are 1, its texts "word", and its lists have two records, whatever
// their count says.
struct Writer {
    int lyingCount = -1;           // the count that lies, if any
    const char* marked = nullptr;  // the field that gets the mark as its value
    long markedRepeat = 0;         // which repetition of this field gets it, as in "3i"
    int counts = 0;
    ByteArray out;

    // Writes the fields up to the end of a list, and returns what follows that.
    const char* write(const char* fields)
    {
        while (*fields && *fields != ')' && *fields != ']') {
            char* field;
            const long times = std::max(std::strtol(fields, &field, 10), 1L);
            for (long i = 0; i < times; ++i)
                fields = writeField(field, field == marked && i == markedRepeat);
        }
        return fields + 1;
    }
    const char* writeField(const char* field, bool isMarked)
    {
        const int32_t number = isMarked ? mark : 1;
        switch (*field) {
        case 'b': out.write(int8_t(number)); break;
        case 'h': out.write(int16_t(number)); break;
        case 'i':
        case 'u': out.write(number); break;
        case 'l': out.write(int64_t(number)); break;
        case 'z': out.write(0); break;
        case 's': out.write(isMarked ? markedWord : "word"); break;
        case '#':
        case '(': out.write(counts++ == lyingCount ? INT32_MAX : 2); break;
        }
        if (*field != '(' && *field != '[')
            return field + 1;
        write(field + 1);
        return write(field + 1);
    }
};

// Looks for the mark in records, lists and maps, and keeps the names of the fields that hold it.
struct Search {
    std::set<Text> names;
    std::set<const void*> seen;

    void in(const Value& value, const Text& name)
    {
        if (value.kind() == Kind::Reference && value.to<Ref<Object>>())
            inObject(*value.to<Ref<Object>>(), name);
        else if (value.kind() == Kind::List)
            for (const Value& item : value.to<ValueList>())
                in(item, name);
        else if (value.kind() == Kind::Map)
            for (const auto& entry : value.to<ValueMap>())
                inEntry(entry.key, entry.value, name);
        else if (value.kind() == Kind::Text
                     ? value.to<Text>().find(markedWord) != Text::npos
                     : value.kind() < Kind::Text && textOf(value) == textOf(mark))
            names.insert(name);
    }
    void inEntry(const Value& key, const Value& value, const Text& name)
    {
        in(key, name + "[]");
        const bool isFieldName = key.is<Text>() && key != Value("word") && key != Value(markedWord);
        in(value, isFieldName ? key.to<Text>() : name);
    }
    void inObject(Object& object, const Text& name)
    {
        auto* box = dynamic_cast<AnyBoxed*>(&object);
        if (box && (box->type().list || box->type().map))
            return inField(box->type(), box->address(), name);
        if (box ? !Registry::find(box->type().info) : !seen.insert(&object).second)
            return;
        const Class& type = Registry::classOf(object);
        for (const Class* base : Registry::bases(type))
            inFields(object, *base);
        inFields(object, type);
    }
    void inFields(Object& object, const Class& type)
    {
        if (std::string_view(type.name).starts_with("engine."))
            return;
        for (const Field& field : type.fields)
            if (!field.isStatic && field.type().get)
                in(Registry::get(object, field.name), field.name);
    }
    void inField(const Type& type, const void* field, const Text& name)
    {
        for (int i = 0; type.list && i < type.list->size(field); ++i)
            in(type.list->get(field, i), name);
        if (type.map)
            for (const Value& key : type.map->keys(field))
                inEntry(key, type.map->get(field, key), name);
    }
};

struct AllReplies : ClientTest {
    static constexpr int32_t next = Id::cResFriendFresh;  // this message follows in the same frame
    Ref<Calls> posted;

    // With the local world's tables, only the texts that these lack are errors in the log.
    AllReplies() { usePackagedTables(); }

    // Gives the message to a new client, and returns how many counts it has.
    int read(const Message& message, Writer writer = {})
    {
        destroyNow(client);
        connect();
        // Delays are added to the client's time, which begins at 0 here.
        Registry::set(*client, "startdt", Clock::milliseconds());
        client->mMainCharacter->mID = 1;
        client->mMap->mGhosts.set(1, client->mMainCharacter);
        raised.clear();

        writer.out.write(int16_t(message.id));
        writer.write(message.fields);
        ByteArray frame(sandbox::finish(writer.out));
        frame.writeBytes(sandbox::message(next));
        client->readFrame(frame);
        return writer.counts;
    }
    // Returns the names under which the mark of one field has landed, such as "mX/newx".
    Text landing(const Message& message, const char* field, long repeat)
    {
        posted->arguments.clear();
        read(message, {.marked = field, .markedRepeat = repeat});
        Search search;
        search.in(client, "client");
        search.in(posted->arguments, "event");
        for (const Raised& event : raised)
            search.in(event.param, "event");
        return search.names.empty() ? "-" : fmt::format("{}", fmt::join(search.names, "/"));
    }
    Text landings(const Message& message)
    {
        Text line = std::to_string(message.id) + ":";
        for (const char* at = message.fields; *at;) {
            char* field;
            const long times = std::max(std::strtol(at, &field, 10), 1L);
            for (long i = 0; i < times && std::strchr("bhiuls", *field); ++i)
                line += " " + landing(message, field, i);
            at = field + 1;
        }
        return line;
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
        EXPECT_THAT(errors(), IsEmpty());
        ASSERT_FALSE(raised.empty());
        EXPECT_EQ(raised.back().id, next);
        raised.pop_back();
        EXPECT_EQ(wasRaised(message.id), message.isHeard);
    }
}

// One field after the other gets the mark. All others keep their usual values, so that the client
// still reads the whole message.
TEST_F(AllReplies, EachFieldLandsInItsPlace)
{
    allowError();  // the mark is no known id
    posted = replace("BrindleEngine.MsgDispatch", "SendMsg");
    Lines found;
    for (const Message& message : messages)
        found.push_back(landings(message));
    const std::set<Text> recorded = recordedLines("tests/net/landings.txt", found);
    for (const Text& line : found) {
        const auto known = recorded.lower_bound(line.substr(0, line.find(':') + 1));
        EXPECT_EQ(line, known == recorded.end() ? "" : *known);
    }
}

TEST_F(AllReplies, WithACountThatLiesEndTheirFrameInOneLine)
{
    for (const Message& message : messages)
        for (int count = read(message); count-- > 0;) {
            SCOPED_TRACE(message.id);
            read(message, {.lyingCount = count});
            EXPECT_THAT(errors(), ElementsAre(HasSubstr("2147483647 records")));
            EXPECT_FALSE(wasRaised(next));
        }
}

}
