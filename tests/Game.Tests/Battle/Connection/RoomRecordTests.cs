/*
 * Checks how a room record takes in JSON messages that carry only some fields, and what player and
 * song records write out. Merge parses a message into the one room, and Sids shows the seats in
 * their order. The messages build on each other, so their order matters.
 */
using System.Text.Json.Nodes;

namespace Starlume.Game.Tests;

/// <summary>How messages of the battle server change the room's record.</summary>
public sealed class RoomRecordTests
{
    [Fact]
    public void Players_are_merged_by_their_sid()
    {
        var room = new RoomServerData();
        Merge(
            """{"unique_id":12345,"member_count":2.9,"list_player_view":[{"sid":"a","rank":2,"user_name":"Ann"},{"sid":"b","rank":1}]}""");
        // The numeric id becomes text, 2.9 is cut to 2, and b with rank 1 comes before a with rank
        // 2.
        Assert.Equal(("12345", 2, "b,a"), (room.unique_id, room.member_count, Sids()));

        var ann = room.GetPlayer("a");
        Merge("""{"list_player_view":[{"sid":"a","rank":1,"score":7},{"sid":"c","rank":2},{"rank":3},5]}""");
        // The new list decides who stays: b is missing and goes, c comes in, and the entries
        // without a sid or without an object are passed over.
        Assert.Equal("a,c", Sids());
        // The seat is updated in place, so references to it stay valid, and the name that the
        // message left out is kept.
        Assert.Same(ann, room.GetPlayer("a"));
        Assert.Equal(("Ann", 7), (ann!.user_name, ann.score));

        Merge("""{"status":"broken","room_name":null,"owner":"a","songData":{"songId":4}}""");
        // Text where a number belongs leaves the status at 0, and a message without a list leaves
        // the seats as they were.
        Assert.Equal((0, "a", 4, "a,c"), (room.status, room.owner, room.songData!.songId, Sids()));

        void Merge(string json) => room.AppendJsonObject(JsonNode.Parse(json)!.AsObject());
        string Sids() => string.Join(',', room.list_player_view!.Select(player => player.sid));
    }

    [Fact]
    public void Players_send_only_what_is_set_and_songs_everything()
    {
        Assert.Equal("{}", new ServerPlayerView().ToJsonObject().ToJsonString());
        var player = new ServerPlayerView { type = 1, user_id = "x", is_vip = true, elo = 100, version = 1, rank = 3 };
        // The rank is set to 3 and still not written.
        Assert.Equal("""{"type":1,"user_id":"x","is_vip":true,"elo":100,"version":1}""", player.ToJsonObject().ToJsonString());

        var song = new DataSongInfor { songId = 7, author = "Bach", noteVal = 1.5f };
        var copy = new DataSongInfor();
        copy.AppendJsonObject(song.ToJsonObject());
        Assert.Equivalent(song, copy);
        // All 17 fields are there although three were set, so a song's default values are sent
        // too.
        Assert.Equal(17, song.ToJsonObject().Count);
    }
}
