using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;

namespace Starlume.Services;

/// <param name="Rank">From 1.</param>
/// <param name="Info">What the board's service stored with the score.</param>
public sealed record BoardEntry(int Rank, string Player, double Score, JsonObject Info);

/// <summary>Ranked lists by name, with one entry for each player. Of equal scores, the one reached first ranks higher.</summary>
public sealed class Boards
{
    private readonly Store _store;

    internal Boards(Store store)
    {
        _store = store;
        // "writes" numbers the entries in the order of their arrival. The size is kept, since counting takes as long as ranking.
        store.AddSchema("boards",
            "CREATE TABLE boards (id INTEGER PRIMARY KEY, name TEXT NOT NULL UNIQUE, size INTEGER NOT NULL, writes INTEGER NOT NULL)",
            """
            CREATE TABLE board_entries (board INTEGER NOT NULL, player TEXT NOT NULL, score REAL NOT NULL, reached INTEGER NOT NULL,
                info TEXT NOT NULL, PRIMARY KEY (board, player))
            """,
            "CREATE INDEX board_order ON board_entries (board, score DESC, reached)",
            "CREATE TRIGGER board_grows AFTER INSERT ON board_entries BEGIN UPDATE boards SET size = size + 1 WHERE id = NEW.board; END");
    }

    /// <summary>Enters a score. A lower one than the stored score is ignored unless <paramref name="mayFall"/> is set.</summary>
    public void Submit(string board, string player, double score, JsonObject info, bool mayFall = false)
    {
        var (id, writes) = _store.Query($"""
            INSERT INTO boards (name, size, writes) VALUES ({board}, 0, 1)
            ON CONFLICT (name) DO UPDATE SET writes = writes + 1 RETURNING id, writes
            """, row => (row.GetInt64(0), row.GetInt64(1)))[0];
        _store.Execute($"""
            INSERT INTO board_entries VALUES ({id}, {player}, {score}, {writes}, {info.ToJsonString()})
            ON CONFLICT (board, player) DO UPDATE
            SET reached = IIF(score = excluded.score, reached, excluded.reached), score = excluded.score, info = excluded.info
            WHERE {mayFall} OR excluded.score >= score
            """);
    }

    public int SizeOf(string board) =>
        _store.Query($"SELECT size FROM boards WHERE name = {board}", row => row.GetInt32(0)).FirstOrDefault();

    public List<BoardEntry> Page(string board, int offset, int limit)
    {
        var rank = offset;
        return _store.Query($"""
            SELECT player, score, info FROM board_entries WHERE board = (SELECT id FROM boards WHERE name = {board})
            ORDER BY score DESC, reached LIMIT {limit} OFFSET {offset}
            """, row => Read(row, ++rank));
    }

    /// <summary>Null for a player who is not on the board.</summary>
    public BoardEntry? EntryOf(string board, string? player) => _store.Query($"""
        SELECT player, score, info, 1
            + (SELECT COUNT(*) FROM board_entries WHERE board = own.board AND score > own.score)
            + (SELECT COUNT(*) FROM board_entries WHERE board = own.board AND score = own.score AND reached < own.reached)
        FROM board_entries AS own WHERE board = (SELECT id FROM boards WHERE name = {board}) AND player = {player}
        """, row => Read(row, row.GetInt32(3))).FirstOrDefault();

    private static BoardEntry Read(SqliteDataReader row, int rank) =>
        new(rank, row.GetString(0), row.GetDouble(1), JsonRequests.ParseObject(row.GetString(2)));
}
