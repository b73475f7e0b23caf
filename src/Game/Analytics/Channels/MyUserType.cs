/*
 * Condenses login, play counts, VIP and ad removal into a text with one digit each. CountPlay
 * raises a stored counter and then has the analytics channel rebuild the text through OfPlayer, so
 * the counter must change first.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The kind of player as six digits, for the user property "utype".</summary>
public sealed class MyUserType
{
    private const string SinglesKey = "CACHE_COUNT_PLAY_SINGLE";
    private const string BattlesKey = "CACHE_COUNT_PLAY_MULTIPLAY";
    private const string ChallengesKey = "CACHE_COUNT_PLAY_CHALLENGE";

    public string login = "0";
    public string playSingleMode = "0";
    public string playOnlineBattle = "0";
    public string playChallenge = "0";
    public string vip = "0";
    public string removedAd = "0";

    public static MyUserType OfPlayer()
    {
        var player = PlayerDataService.Instance;
        return new MyUserType
        {
            login = Flag(!string.IsNullOrEmpty(player.GetPlayerData().facebook_id)),
            playSingleMode = Plays(SinglesKey),
            playOnlineBattle = Plays(BattlesKey),
            playChallenge = Plays(ChallengesKey),
            vip = Flag(player.GetVipPass()),
            removedAd = Flag(player.GetPlayerData().remove_ads == 1),
        };

        static string Flag(bool isSet) => isSet ? "1" : "0";
        // The upper limit keeps each count to one digit and the text at six: 12 plays give "9".
        static string Plays(string key) => EventText.Of(Math.Clamp(Prefs.GetInt(key), 0, 9));
    }

    /// <summary>Counts a game that is about to be played, and reports the type that follows from it.</summary>
    public static void CountPlay(bool isBattle, bool isChallenge)
    {
        // A battle that is also a challenge counts only as a battle.
        AnalyticsHelper.CountUp(isBattle ? BattlesKey : isChallenge ? ChallengesKey : SinglesKey);
        MyFireBaseAnalytic.Instance.SegmentUserType();
    }

    /// <summary>
    /// Position gives each digit its meaning: logged in, 3 single games, 12 challenges and ads
    /// removed give "130901".
    /// </summary>
    public string GetStringType() => login + playSingleMode + playOnlineBattle + playChallenge + vip + removedAd;
}
