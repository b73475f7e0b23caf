namespace Starlume;

/// <summary>Addresses and ids that a deployment of the game sets; the configuration's defaults are built from them. The reserved domain never answers, so that an unset service counts as offline.</summary>
public static class Deployment
{
    public const string PackageName = "game.starlume";
    public const string ContentHost = "https://content.starlume.example/";
    public const string SongPackSheet = "https://sheets.starlume.example/songpacks?output=tsv";
    public const string TimeService = "https://time.starlume.example/";
    public const string TimePage = "https://clock.starlume.example/";
    public const string GeoIp = "https://geo.starlume.example/ip";
    public const string Backend = "https://backend.starlume.example/";
    public const string Battle = "wss://battle.starlume.example/socket.io/?EIO=4&transport=websocket";
    public const string Share = "https://share.starlume.example/shareResult";
    public const string Ranking = "https://ranking.starlume.example/";
    public const string Tournament = "http://localhost:8080/";
    public const string StorePage = "https://starlume.example/download";
    public const string FanPage = "https://starlume.example/fans";
    public const string VipGroup = "https://starlume.example/vip";
    public const string MusicService = "https://starlume.example/music";
    public const string TermsOfUse = "https://starlume.example/terms";
    public const string PrivacyPolicy = "https://starlume.example/privacy";
}
