/*
 * Pins the wire format of the game's protobuf messages and the limits of ProtocolReader. The
 * schema test compares the descriptor, and the table in Messages pairs messages with their exact
 * bytes, which are written and parsed with the protobuf library itself. The remaining tests go
 * through Read, which turns hex into bytes for ProtocolReader, and cover unknown fields, damaged
 * input, nesting and length.
 */
using Google.Protobuf;
using Zelltone.server.protobuf.SL.Dataclass;

namespace Starlume.Services.Tests;

public sealed class ProtocolTests
{
    /// <summary>The size covers every name, number, type and option of the schema.</summary>
    [Fact]
    public void The_schema_keeps_its_names_its_order_and_its_bytes()
    {
        var file = ZelSlTransferReflection.Descriptor;
        Assert.Equal(("zel_sl_transfer.proto", "zel_server_proto_sl_package", 50), (file.Name, file.Package, file.MessageTypes.Count));
        Assert.Equal(9112, file.SerializedData.Length);
        Assert.Equal(["DataSongInfor", "REQUESTLogin", "ANNOUCERoomJoinStatus", "GeneralEmitFromServer"],
            new[] { 0, 5, 35, 49 }.Select(index => file.MessageTypes[index].Name));
        // Field 14 is declared after 103, and this order is part of the schema. Writing goes by
        // number all the same: the table below expects 7200 (field 14) before BA0600 (field 103).
        Assert.Equal([13, 101, 102, 103, 14],
            GeneralResponse.Descriptor.Fields.InDeclarationOrder().Select(field => field.FieldNumber).TakeLast(5));
        Assert.Equal([1, 2, 4, 3], GeneralEmitFromServer.Descriptor.Fields.InDeclarationOrder().Select(field => field.FieldNumber).Take(4));
    }

    /// <summary>
    /// A tag is the field number times 8 plus the wire type. In 20AC02, 0x20 is field 4 as a
    /// varint, and AC 02 is 44 + 2 * 128 = 300. A negative int32 takes ten bytes, as the -1 in
    /// field 14 shows, and an empty submessage still writes its tag and a zero length.
    /// </summary>
    public static TheoryData<IMessage, string> Messages => new()
    {
        { new REQUESTLogin { UserId = "u1", Level = 5, IsVip = 1 }, "0A02753118053801" },
        { new RESPONSEPing { TimeServer = 300 }, "20AC02" },
        { new REQUESTAutoMode { Auto = true }, "1001" },
        { new ANNOUCEUpdateRoomInfo { RoomId = "r" }, "2A0172" },
        { new ANNOUCEKickout { RoomId = "r" }, "520172" },
        { new ANNOUCERoomChat { ResultCode = 1, UserChatSid = "a", Content = "b", RoomId = "c", Sid = "d", UserId = "e", UserName = "f" },
            "0801120161" + "1A0162" + "520163" + "5A0164" + "620165" + "6A0166" },
        { new DataPlayerInfor { GameStatus = 1 }, "800101" },
        { new DataRoomInfor { ListAvaibleSong = { 1, 2, 3 } }, "5203010203" },
        { new DataRoomInfor { ListPlayerView = { new DataPlayerInfor(), new DataPlayerInfor() } }, "22002200" },
        { new DataChat { TypeChat = DataChat.Types.ChatType.ChatEmotion }, "0801" },
        { new DataChat { TypeChat = (DataChat.Types.ChatType)7 }, "0807" },
        { new DataSyncContent { Notes = { ["a"] = 2 } }, "5A050A01611002" },
        { new DataSongInfor { IsChangePitch = -1, SongTrackClip = "x" }, "520178" + "70FFFFFFFFFFFFFFFFFF01" },
        { new GeneralRequest { RqPing = new() }, "4A00" },
        { new GeneralRequest { RqKickOut = new(), RqPlaRdSyncToPlay = new() }, "2A00" + "AA0600" },
        { new GeneralResponse { RsRoomInfo = new(), RsPlayerJoinTournament = new() }, "7200" + "BA0600" },
        { new GeneralEmitFromServer { AnRoomErrorToPlay = new(), AnRoomSyncStatus = new() }, "1A002200" },
        { new GeneralResponse(), "" },
    };

    [Theory]
    [MemberData(nameof(Messages))]
    public void A_message_has_its_bytes_and_comes_back_from_them(IMessage message, string bytes)
    {
        Assert.Equal(bytes, Convert.ToHexString(message.ToByteArray()));
        Assert.Equal(message, message.Descriptor.Parser.ParseFrom(message.ToByteArray()));
    }

    [Fact]
    public void What_a_message_does_not_know_is_dropped_at_every_depth()
    {
        // A room with an unknown field 30, a level that is not a number, and a field 10 that this announcement never had
        var read = Read<ANNOUCEUpdateRoomInfo>("1207" + "0A0172" + "F2010178" + "520172");
        // Field 10 stands outside the room and holds "r" too, but it must not end up in RoomId,
        // which is field 5 of this message.
        Assert.Equal(("r", ""), (read.Room.RoomId, read.RoomId));
        // The room shrinks from 7 bytes to 3, because the 4 bytes of field 30 are not kept for
        // writing.
        Assert.Equal("12030A0172", Convert.ToHexString(read.ToByteArray()));
        // 1A is field 3 with a length, while Level is a varint. The mismatch counts as an unknown
        // field, so Level keeps its default.
        Assert.Equal(0, Read<REQUESTLogin>("1A0105").Level);
        // The list arrives once as a single number (50) and once packed (52), and both parts are
        // joined in order.
        Assert.Equal([1, 2, 3], Read<DataRoomInfor>("5001" + "52020203").ListAvaibleSong);
        // The key "a" comes twice, and the later entry wins.
        Assert.Equal(2, Read<DataSyncContent>("5A050A01611001" + "5A050A01611002").Notes["a"]);
    }

    /// <summary>
    /// In order: a length of 5 with nothing behind it, a tag of zero, the end of a group that was
    /// never opened, and wire type 7, which does not exist.
    /// </summary>
    [Theory]
    [InlineData("1205")]
    [InlineData("00")]
    [InlineData("0C")]
    [InlineData("0F")]
    public void Damaged_input_is_refused(string bytes) => Assert.Throws<InvalidProtocolBufferException>(() => Read<GeneralResponse>(bytes));

    [Fact]
    public void Depth_and_length_are_limited()
    {
        // Groups of an unknown field 20, one inside the other
        static string Nested(int depth) =>
            string.Concat(Enumerable.Repeat("A301", depth)) + string.Concat(Enumerable.Repeat("A401", depth));
        Read<GeneralResponse>(Nested(ProtocolReader.MaxDepth - 1));
        Assert.Throws<InvalidProtocolBufferException>(() => Read<GeneralResponse>(Nested(ProtocolReader.MaxDepth + 1)));

        // An unknown field 20 that fills the input up to the given length
        static GeneralResponse Long(int length)
        {
            var input = new byte[length];
            using var start = new CodedOutputStream(input);
            start.WriteTag(20, WireFormat.WireType.LengthDelimited);
            // The header takes 6 bytes: two for the tag (20 * 8 + 2 = 162) and four for the
            // length. Four is right only for lengths from 2,097,152 to 268,435,455, so a MaxBytes
            // outside that range needs another number here.
            start.WriteLength(length - 6);
            return ProtocolReader.Read<GeneralResponse>(input);
        }

        Long(ProtocolReader.MaxBytes);
        Assert.Throws<InvalidProtocolBufferException>(() => Long(ProtocolReader.MaxBytes + 1));
    }

    private static T Read<T>(string bytes) where T : IMessage<T>, new() => ProtocolReader.Read<T>(Convert.FromHexString(bytes));
}
