using System.Text.RegularExpressions;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The client of the battle ranking and of the tournaments. This file has the start and what all requests share; the others have
/// the seasons' requests, the player's own record, the texts of the rewards, and the tournaments.
/// </summary>
public sealed partial class APIRankingController : MonoSingleton<APIRankingController>
{
    /// <summary>The address of the ranking service, with a slash at its end.</summary>
    public string uriBattleRanking = "";

    /// <summary>The address of the tournament service, with a slash at its end.</summary>
    public string uriTournament = "";
    public APIRankingClient api = null!;

    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();

    /// <summary>The boards mark members.</summary>
    private static bool IsMember => PlayerDataService.Instance.GetVipPass();

    public override void OnCreate()
    {
        Node.Keep();
        api = Node.GetOrAdd<APIRankingClient>();
    }

    public override void OnEnable()
    {
        this.Listen(MessageBusType.SetUserAvatar, ShowNewAvatar);
        Localization.Changed += SetupPromotion;
        UntilDisabled(() => Localization.Changed -= SetupPromotion);
    }

    public void Initialize(string url, string urlTournament, string key)
    {
        uriBattleRanking = url;
        uriTournament = urlTournament;
        api.Initialize(key);
        if (!PlayerDataService.Instance.IsInit()) PlayerDataService.Instance.Init();
        Node.GetOrAdd<OnlineAnalyticHelper>();
    }

    /// <summary>Logs a failed request with its data or its address.</summary>
    public static void HandleErrorCode(int code, string data) => Log(code, (ResultCode)code switch
    {
        ResultCode.NetworkError => "Ranking Api network error: ",
        ResultCode.ClientError => "Ranking Api error in callback: ",
        ResultCode.Request_Error => "Ranking Api data error: ",
        _ => "Ranking Api Unexpected error: ",
    } + WithoutNames(data));

    /// <summary>A service that cannot be reached is not an error of the game, which plays offline too.</summary>
    private static void Log(int code, string line)
    {
        if (code == (int)ResultCode.Request_Error) LogV2.LogWarning(line);
        else LogV2.LogError(line);
    }

    /// <summary>The members in the given order, without the braces around them.</summary>
    private static string Members(params (string Key, object? Value)[] members) =>
        JsonMapper.General.Write(members.ToDictionary(member => member.Key, member => member.Value))[1..^1];

    private static int Flag(bool value) => value ? 1 : 0;

    /// <summary>Names of people stay out of the log.</summary>
    private static string WithoutNames(string data) => PersonalMember().Replace(data, "\"$1\":\"...\"");

    [GeneratedRegex("""
        "(facebook_id|facebook_name|name)":"(?:[^"\\]|\\.)*"
        """)]
    private static partial Regex PersonalMember();
}
