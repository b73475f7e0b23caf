using System.Globalization;
using Starlume.Engine;

namespace Starlume;

// The requests of the ranking service. Each callback receives the answer last, whatever its code.
public sealed partial class APIRankingController
{
    /// <summary>The status of a profile that is kept out of the ranking.</summary>
    private const int Excluded = 200;
    private const int NoRank = -1;
    private const int HoursPerDay = 24;

    public List<UserRankingModel> listTopUser = [];

    /// <summary>The tiers of the running season, by rising rank.</summary>
    public List<SeasonReward> seasonRewards = [];

    /// <summary>The length of the running season, in days.</summary>
    public int SeasonDuration;
    public int serverSeason;

    private DateTime _seasonEnd;

    /// <summary>The running season's milliseconds; 0 before the first answer.</summary>
    public int TimeLeft => (int)Math.Max(0, (_seasonEnd - Clock.UtcNow).TotalMilliseconds);

    public void UpdateProfileFull(bool isVip, int level, string country, string avatar, string frame, Action<ResultData>? callback = null)
    {
        var data = Members(("facebook_id", Profile.facebook_id), ("facebook_name", Profile.facebook_name), ("is_vip", Flag(isVip)),
            ("level", level), ("country", country), ("avatarType", avatar), ("avatarFrameType", frame));
        Ask("api/postProfile", data, callback);
    }

    /// <summary>The others' boards show it at once, not only after the next battle.</summary>
    private void ShowNewAvatar()
    {
        if (Profile.facebook_id.Length > 0)
            UpdateProfileFull(IsMember, Profile.Level, GeoLocationManager.Instance.GetCountryCode(), Avatar, Frame);
    }

    /// <summary>Asks how a season ended for the player, and grants its reward if that still waits.</summary>
    public void GetUserSeason(int season, Action<ResultDataUserSeason>? callback = null)
    {
        if (season == 0)
        {
            MessageBus.Annouce(new Message(MessageBusType.GetUserSeason));
            return;
        }

        var data = Members(("facebook_id", Profile.facebook_id), ("season", season));
        Ask<ResultDataUserSeason>("api/getUserSeason", data, answer =>
        {
            if (answer.result_code == (int)ResultCode.ServerReward) TakeReward(answer);
            else if (answer.result_code == (int)ResultCode.StartNewSeason) CloseSeason(season, NoRank);
            MessageBus.Annouce(new Message(MessageBusType.GetUserSeason));
            callback?.Invoke(answer);
        }, ResultCode.ServerReward, ResultCode.StartNewSeason, ResultCode.UserNotFound, ResultCode.Error);
    }

    /// <summary>Adds battle points to the player's season.</summary>
    /// <param name="index">The place in the battle, from 0.</param>
    public void PostScore(int point, int index, Action<ResultDataScore>? callback = null)
    {
        if (Profile.status == Excluded) return;
        var data = Members(("facebook_id", Profile.facebook_id), ("facebook_name", Profile.facebook_name), ("battle_points", point),
            ("index", index), ("is_vip", Flag(IsMember)), ("level", Profile.Level),
            ("country", GeoLocationManager.Instance.GetCountryCode()), ("avatarType", Avatar), ("avatarFrameType", Frame));
        Ask("api/postScore", data, callback, ResultCode.NeedUpdateProfile);
    }

    public void GetTop100(Action<ResultDataTop100>? callback = null) => Ask<ResultDataTop100>("api/top", null, answer =>
    {
        if (answer is { result_code: (int)ResultCode.Ok, data: { } players })
        {
            listTopUser = players;
            MessageBus.Annouce(new Message(MessageBusType.GetTop100));
        }

        callback?.Invoke(answer);
    });

    /// <summary>Asks for the running season and moves the player's record on to it.</summary>
    public void FetchSeasonRanking(Action<ResultDataSession>? callback = null) => Ask<ResultDataSession>("api/fetchSeason", null, answer =>
    {
        if (answer is { result_code: (int)ResultCode.Ok, data: { } season }) EnterSeason(season, answer.time_left);
        callback?.Invoke(answer);
    });

    public void GetRankMe(Action<ResultDataIndexMe>? callback = null)
    {
        Ask<ResultDataIndexMe>("api/rankMe", Members(("facebook_id", Profile.facebook_id)), answer =>
        {
            if (answer.result_code == (int)ResultCode.Ok)
            {
                RankingData.curPoints = answer.battle_points;
                RankingData.UpdateRank(answer.rank_me);
                MessageBus.Annouce(new Message(MessageBusType.GetUserRank));
            }

            PlayerDataService.Instance.ForceSave(true);
            callback?.Invoke(answer);
        });
    }

    public void ReportClaimedToServer(int season, Action<ResultData>? callback = null) =>
        Ask("api/setClaimed", Members(("facebook_id", Profile.facebook_id), ("season", season)), callback);

    public void GetAllAvatarID(Action<List<string>?>? callback = null) =>
        Ask<ResultAllAvatarId>("api/getAllAvatar", null, answer => callback?.Invoke(answer.data));

    /// <summary>Sends a request. Other codes than Ok and the accepted ones are logged.</summary>
    private void Ask<T>(string path, string? members, Action<T>? act, params ResultCode[] accepted) where T : ResultData, new()
    {
        var player = members == null ? null : Profile.facebook_id;
        var (url, data) = (uriBattleRanking + path, members == null ? null : $"{{{members}}}");
        api.SendRequest<T>(url, data, answer =>
        {
            // What was asked for one account must not reach the profile of another.
            if (player != null && player != Profile.facebook_id) answer = new() { detail = "The account has changed" };
            var code = (ResultCode)answer.result_code;
            if (code != ResultCode.Ok && !accepted.Contains(code)) HandleErrorCode(answer.result_code, data ?? url);
            act?.Invoke(answer);
        });
    }

    private void EnterSeason(SeasonRanking season, int timeLeft)
    {
        serverSeason = season.season;
        seasonRewards = season.season_rewards ?? [];
        SeasonDuration = season.duration;
        _seasonEnd = Clock.UtcNow.AddMilliseconds(timeLeft);
        foreach (var reward in seasonRewards) reward.diamond = reward.coin = 0;
        RankingData.UpdateSeason(serverSeason);
        if (promotions.Count == 0) SetupPromotion();
        // A frame is worn for the season after the one that won it.
        if (RankingData.history is [.., { claimed: true } newest] && newest.season < serverSeason - 1) SetFrame("");
        MessageBus.Annouce(new Message(MessageBusType.GetSeasonData, timeLeft));
    }

    /// <summary>The reward and the note that it was taken reach the disk in one write, so that neither can be lost alone.</summary>
    private void TakeReward(ResultDataUserSeason answer)
    {
        var isNew = !RankingData.IsClaimed(answer.season);
        if (isNew && answer.data is { } reward) Grant(reward, isLastSeason: answer.current_season == answer.season + 1);
        CloseSeason(answer.season, answer.final_rank);
        ReportClaimedToServer(answer.season);
        if (isNew) MessageBus.Annouce(new Message(MessageBusType.GetUserSeasonReward, answer));
    }

    private void Grant(SeasonReward reward, bool isLastSeason)
    {
        var player = PlayerDataService.Instance;
        foreach (var avatar in reward.avatar ?? []) RankingData.AddAvatar(avatar);
        if (isLastSeason) SetFrame(reward.rank_frame);
        if (reward.diamond > 0) player.AddRuby(reward.diamond, false);
        if (reward.coin > 0) player.AddCoin(reward.coin);
        if (reward.vip_pass_day > 0) Profile.ActiveVipPassByDay(reward.vip_pass_day * HoursPerDay);
        foreach (var song in reward.songs ?? []) player.BuySong(song.ToString(CultureInfo.InvariantCulture));
    }

    private void CloseSeason(int season, int rank)
    {
        RankingData.ClaimReward(season, rank);
        PlayerDataService.Instance.ForceSave(true);
    }
}
