using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Starlume.Services;

/// <summary>
/// Timed contests of single players. They follow from the clock alone, so none can be missed while the server is off. A player is
/// an id that belongs to a device, and is ranked from the day on which there is a name for it.
/// </summary>
internal sealed class TournamentService
{
    private const string Path = "/tournament/api/";
    private const int NotYetClaim = 3;
    private const int Running = 2;
    private const int Finished = 3;
    private const int NoRank = -1;
    private const int LongestName = 20;

    /// <summary>The game finds the player's place in the list, so that it must reach that far down.</summary>
    private const int FewestRows = 100;
    private const int MostRows = 1000;

    private readonly Server _server;

    private TournamentService(Server server)
    {
        _server = server;
        server.Store.AddSchema("tournaments",
            "CREATE TABLE tournament_players (player TEXT PRIMARY KEY, first_score INTEGER NOT NULL)",
            """
            CREATE TABLE tournament_claims (tournament INTEGER NOT NULL, player TEXT NOT NULL, device TEXT NOT NULL,
                PRIMARY KEY (tournament, player))
            """);
    }

    private TournamentPlan Plan => field ??= Plans.Read<TournamentPlan>(_server.Options, "tournaments.json");
    private DateTimeOffset Now => _server.Options.Time.GetUtcNow();

    /// <summary>0 in the break between two tournaments.</summary>
    private int Current => Plan.NumberAt(Now) is var number && number > 0 && Now < Plan.EndOf(number) ? number : 0;

    public static void Map(Server server)
    {
        var service = new TournamentService(server);
        server.MapForm(Path + "getRewards", (_, _) => Answer(service.Rewards()));
        MapPlayer("checkTournament", service.Enter);
        MapPlayer("checkRank",
            (caller, player, data) => service.Describe(TournamentPlan.NumberOf(data.Text("tournament_id")), caller, player));
        MapPlayer("updateScore", service.AddScore);
        MapPlayer("updateName", service.Join);
        MapPlayer("claimReward", service.Claim);

        void MapPlayer(string name, Func<Caller, string, JsonObject, object> answer) => server.MapForm(Path + name, (caller, data) =>
        {
            var player = data.Text("appsflyer_id");
            if (player.Length == 0) return new { result_code = FormRequests.UserNotFound, detail = "No player" };
            if (!server.Owners.Claim(caller, player)) throw Refusal.NotYours();
            return server.Store.Transaction(() => answer(caller, player, data));
        });
    }

    private static object Answer(object raw) => new { result_code = FormRequests.Ok, rawdata = JsonSerializer.Serialize(raw) };

    private static string BoardOf(int tournament) => $"tournament:{tournament}";

    private static string Text(DateTimeOffset time) => time.ToString("yyyy-MM-dd'T'HH:mm:ss'Z'", CultureInfo.InvariantCulture);

    private object Rewards() => new
    {
        tour_reward = Enumerable.Range(1, Plan.Ranks[^1].To).Select(rank => new { rank, reward = Plan.RewardFor(rank) }),
        personal_reward = Plan.Milestones,
    };

    /// <summary>Answers how the player's tournament stands. A player without one enters the running one.</summary>
    private object Enter(Caller caller, string player, JsonObject data)
    {
        // What the player won on the first day, before there were tournaments, counts once.
        _server.Store.Execute($"INSERT OR IGNORE INTO tournament_players VALUES ({player}, {data.Whole("first_score")})");
        var number = TournamentPlan.NumberOf(data.Text("tournament_id")) is > 0 and var asked ? asked : Current;
        if (number == Current && number > 0) Rank(caller, player, data);
        return Describe(number, caller, player);
    }

    private object Join(Caller caller, string player, JsonObject data)
    {
        if (NameIn(data).Length == 0) throw new Refusal(StatusCodes.Status400BadRequest, "bad_name");
        if (Current > 0) Rank(caller, player, data);
        return Answer("");
    }

    /// <summary>Puts a player with a name on the running tournament's board.</summary>
    private void Rank(Caller caller, string player, JsonObject data)
    {
        if (NameIn(data) is not { Length: > 0 } name) return;
        name = _server.Names.Allowed(caller, player, name);
        _server.Names.Keep(player, name);
        var score = _server.Boards.EntryOf(BoardOf(Current), player)?.Score ?? _server.Store.Query(
            $"SELECT first_score FROM tournament_players WHERE player = {player}", row => row.GetInt32(0)).FirstOrDefault();
        _server.Store.Execute($"UPDATE tournament_players SET first_score = 0 WHERE player = {player}");
        // The account's id leads to its picture.
        var account = _server.Accounts.IdOf(caller) is { } id && id == data.Text("facebook_id") ? id : "";
        _server.Boards.Submit(BoardOf(Current), player, score, new() { ["name"] = name, ["account"] = account });
    }

    /// <summary>Empty for a name that cannot be shown.</summary>
    private static string NameIn(JsonObject data) =>
        data.Text("name").Trim() is var name && PlayerNames.IsFit(name, 1, LongestName) ? name : "";

    private object AddScore(Caller caller, string player, JsonObject data)
    {
        var number = TournamentPlan.NumberOf(data.Text("tournament_id"));
        if (number > 0 && number == Current && _server.Boards.EntryOf(BoardOf(number), player) is { } entry)
            _server.Boards.Submit(BoardOf(number), player, Math.Min(int.MaxValue, entry.Score + data.Whole("score")), entry.Info);
        return Answer("");
    }

    /// <summary>
    /// A device may repeat its claim: it could have been closed before it saved the reward, and the game notes what it has taken.
    /// For the player's other devices there is nothing.
    /// </summary>
    private object Claim(Caller caller, string player, JsonObject data)
    {
        var number = TournamentPlan.NumberOf(data.Text("tournament_id"));
        if (number == 0 || number > Plan.NumberAt(Now)) return NotFound();
        if (number == Current) return new { result_code = NotYetClaim, detail = "The tournament is running" };
        _server.Store.Execute($"INSERT OR IGNORE INTO tournament_claims VALUES ({number}, {player}, {caller.TokenHash})");
        var isOwn = !IsClaimedElsewhere(number, caller, player);
        var rank = isOwn && _server.Boards.EntryOf(BoardOf(number), player) is { Score: > 0 } entry ? entry.Rank : NoRank;
        var reward = rank == NoRank ? [] : Plan.RewardFor(rank);
        return Answer(new { rank = reward.Length > 0 ? rank : NoRank, reward });
    }

    private bool IsClaimedElsewhere(int number, Caller caller, string player) => _server.Store.Query(
        $"SELECT 1 FROM tournament_claims WHERE tournament = {number} AND player = {player} AND device <> {caller.TokenHash}",
        _ => true).Count > 0;

    private object Describe(int number, Caller caller, string player)
    {
        if (number == 0 || number > Plan.NumberAt(Now)) return NotFound();
        var isRunning = number == Current;
        var rows = Math.Clamp(_server.Boards.EntryOf(BoardOf(number), player)?.Rank ?? 0, FewestRows, MostRows);
        return Answer(new
        {
            tournament_id = TournamentPlan.IdOf(number),
            is_claimed = !isRunning && IsClaimedElsewhere(number, caller, player),
            season_name = Plan.NameOf(number),
            start_time = Text(Plan.StartOf(number)),
            end_time = Text(Plan.EndOf(number)),
            status = isRunning ? Running : Finished,
            players = _server.Boards.Page(BoardOf(number), 0, rows).Select(entry => new
            {
                appsflyer_id = entry.Player,
                facebook_id = entry.Info.Text("account"),
                name = entry.Info.Text("name"),
                score = (int)entry.Score,
            }),
            next_tournament_id = !isRunning && Current > 0 ? TournamentPlan.IdOf(Current) : "",
            next_tournament_date = Text(NextStart),
        });
    }

    private DateTimeOffset NextStart => Plan.StartOf(Plan.NumberAt(Now) + 1);

    private object NotFound() => new
    {
        result_code = FormRequests.TournamentNotFound,
        detail = "There is no such tournament now",
        rawdata = JsonSerializer.Serialize(new { next_tournament_date = Text(NextStart) }),
    };
}
