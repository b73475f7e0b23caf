using System.Text.Json.Nodes;

namespace Starlume.Services;

/// <summary>
/// The battle ranking: the points of a season, and what its end gives. Seasons follow from the clock alone, so none can be missed
/// while the server is off. Players are accounts.
/// </summary>
internal sealed class SeasonService
{
    private const string Path = "/ranking/api/";
    private const int RewardWaits = 2;
    private const int NothingToClaim = 3;
    private const int Places = 100;
    private const int HighestLevel = 1000;

    /// <summary>Games remember this many.</summary>
    private const int SeasonsToClaim = 10;

    /// <summary>For one battle.</summary>
    private const int MostPoints = 1000;

    /// <summary>For this long, only the device that asked for a reward is offered it again.</summary>
    private static readonly TimeSpan Reservation = TimeSpan.FromDays(1);

    private readonly Server _server;

    private SeasonService(Server server)
    {
        _server = server;
        server.Store.AddSchema("seasons",
            """
            CREATE TABLE season_claims (season INTEGER NOT NULL, player TEXT NOT NULL, device TEXT NOT NULL, asked INTEGER NOT NULL,
                claimed INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (season, player))
            """);
    }

    private SeasonPlan Plan => field ??= Plans.Read<SeasonPlan>(_server.Options, "seasons.json");
    private DateTimeOffset Now => _server.Options.Time.GetUtcNow();
    private int Current => Plan.NumberAt(Now);

    public static void Map(Server server)
    {
        var service = new SeasonService(server);
        server.MapForm(Path + "fetchSeason", (_, _) => service.Season());
        server.MapForm(Path + "top", (_, _) => service.Top());
        server.MapForm(Path + "getAllAvatar", (_, _) => new { result_code = FormRequests.Ok, data = service.Plan.AllAvatars() });
        MapPlayer("postScore", service.AddPoints);
        MapPlayer("postProfile", service.ChangeProfile);
        MapPlayer("rankMe", service.RankOf);
        MapPlayer("getUserSeason", service.ResultOf);
        MapPlayer("setClaimed", service.Close);

        void MapPlayer(string name, Func<Caller, string, JsonObject, object> answer) => server.MapForm(Path + name, (caller, data) =>
        {
            var player = data.Text("facebook_id");
            if (player.Length == 0) return new { result_code = FormRequests.UserNotFound, detail = "No account" };
            if (server.Accounts.IdOf(caller) != player) throw Refusal.NotYours();
            return answer(caller, player, data);
        });
    }

    private static string BoardOf(long season) => $"season:{season}";

    private object Season()
    {
        var season = Current;
        var end = Plan.StartOf(season + 1);
        return new
        {
            result_code = FormRequests.Ok,
            time_left = (int)Math.Min(int.MaxValue, (end - Now).TotalMilliseconds),
            data = new
            {
                season,
                status = "running",
                total_players = _server.Boards.SizeOf(BoardOf(season)),
                time_start = Plan.StartOf(season).ToUnixTimeMilliseconds(),
                time_end = end.ToUnixTimeMilliseconds(),
                duration = Plan.Days,
                season_rewards = Plan.RewardsOf(season),
            },
        };
    }

    private object Top() => new
    {
        result_code = FormRequests.Ok,
        data = _server.Boards.Page(BoardOf(Current), 0, Places).Select(entry => new
        {
            facebook_id = entry.Player,
            facebook_name = _server.Accounts.NameOf(entry.Player) ?? "",
            country = entry.Info.Text("country"),
            is_vip = entry.Info.Number("vip") == 1,
            level = entry.Info.Number("level"),
            battle_points = (int)entry.Score,
            total_battle = entry.Info.Number("battles"),
            total_win = entry.Info.Number("wins"),
            avatarType = entry.Info.Text("avatar"),
            avatarFrameType = entry.Info.Text("frame"),
            subFrameType = Plan.MedalOf(entry.Info.Text("frame")),
        }),
    };

    private object AddPoints(Caller caller, string player, JsonObject data) => _server.Store.Transaction<object>(() =>
    {
        var season = Current;
        var entry = _server.Boards.EntryOf(BoardOf(season), player);
        var info = Profile(data);
        info["battles"] = entry?.Info.Number("battles") + 1 ?? 1;
        info["wins"] = (entry?.Info.Number("wins") ?? 0) + (data.Whole("index") == 0 ? 1 : 0);
        var points = Math.Min(int.MaxValue, (entry?.Score ?? 0) + data.Whole("battle_points", MostPoints));
        _server.Boards.Submit(BoardOf(season), player, points, info);
        return new { result_code = FormRequests.Ok, season };
    });

    /// <summary>A player without points gets a row with the first ones, which bring the same values.</summary>
    private object ChangeProfile(Caller caller, string player, JsonObject data) => _server.Store.Transaction<object>(() =>
    {
        if (_server.Boards.EntryOf(BoardOf(Current), player) is { } entry)
        {
            var info = Profile(data);
            info["battles"] = entry.Info.Number("battles");
            info["wins"] = entry.Info.Number("wins");
            _server.Boards.Submit(BoardOf(Current), player, entry.Score, info);
        }

        return new { result_code = FormRequests.Ok };
    });

    private static JsonObject Profile(JsonObject data) => new()
    {
        ["vip"] = data.Whole("is_vip", 1),
        ["level"] = data.Whole("level", HighestLevel),
        ["country"] = data.Country("country"),
        ["avatar"] = SeasonPlan.PictureId(data.Text("avatarType")),
        ["frame"] = SeasonPlan.PictureId(data.Text("avatarFrameType")),
    };

    private object RankOf(Caller caller, string player, JsonObject data)
    {
        var entry = _server.Boards.EntryOf(BoardOf(Current), player);
        return new { result_code = FormRequests.Ok, rank_me = entry?.Rank ?? 0, battle_points = (int)(entry?.Score ?? 0) };
    }

    /// <summary>
    /// How a season ended for the player. The game notes a season as closed when there is nothing to claim, so a running season and
    /// one that this server knows nothing of are answered otherwise.
    /// </summary>
    private object ResultOf(Caller caller, string player, JsonObject data)
    {
        var (season, current) = (data.Number("season"), Current);
        if (season >= current)
        {
            // A game that missed the end of a season asks only for the running one.
            var missed = MissedBefore(current, player);
            if (missed == 0 || !Reserve(missed, player, caller))
                return new { result_code = FormRequests.Ok, season, current_season = current };
            season = missed;
        }

        if (_server.Boards.EntryOf(BoardOf(season), player) is not { } entry)
            return new { result_code = FormRequests.UserNotFound, detail = "Not in that season", season, current_season = current };
        return new
        {
            result_code = Reserve(season, player, caller) ? RewardWaits : NothingToClaim,
            final_rank = entry.Rank,
            season,
            current_season = current,
            data = Plan.RewardFor((int)season, entry.Rank),
        };
    }

    /// <summary>The newest earlier season with an unclaimed reward for the player; 0 without one.</summary>
    private int MissedBefore(int current, string player) => Enumerable.Range(1, SeasonsToClaim).Select(back => current - back)
        .FirstOrDefault(season => !IsClaimed(season, player) && _server.Boards.EntryOf(BoardOf(season), player) != null);

    private bool IsClaimed(int season, string player) => _server.Store.Query(
        $"SELECT 1 FROM season_claims WHERE season = {season} AND player = {player} AND claimed", _ => true).Count > 0;

    /// <summary>
    /// The game reports a reward as claimed only after it has saved it. Until then the same device may ask again, since it may have
    /// been closed in between, and the player's other devices are refused.
    /// </summary>
    private bool Reserve(long season, string player, Caller caller)
    {
        var now = Now.ToUnixTimeSeconds();
        return _server.Store.Execute($"""
            INSERT INTO season_claims (season, player, device, asked) VALUES ({season}, {player}, {caller.TokenHash}, {now})
            ON CONFLICT DO UPDATE SET device = excluded.device, asked = excluded.asked
            WHERE NOT claimed AND (device = excluded.device OR asked <= {now - (long)Reservation.TotalSeconds})
            """) > 0;
    }

    private object Close(Caller caller, string player, JsonObject data)
    {
        _server.Store.Execute($"UPDATE season_claims SET claimed = 1 WHERE season = {data.Number("season")} AND player = {player}");
        return new { result_code = FormRequests.Ok };
    }
}
