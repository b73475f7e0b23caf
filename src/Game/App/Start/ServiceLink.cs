using System.Net;
using System.Security.Cryptography;
using Starlume.Engine;

namespace Starlume;

/// <summary>Connects the game's two fixed host names to the servers of this run, each with the device's token for that server.</summary>
public static class ServiceLink
{
    private const string TokenHeader = "X-Device-Token";
    private const string TokenPref = "device_token_";
    private const int TokenLength = 64;
    private const int TestBattlePort = 6968;

    /// <param name="home">The game's own server; calls wait until it is up.</param>
    /// <param name="shared">The server that friends share; without one, the game's own answers for that too.</param>
    public static void Connect(Task<EndPoint> home, DnsEndPoint? shared = null)
    {
        var homeToken = (TokenHeader, TokenFor("home"));
        var sharedToken = shared == null ? homeToken : (TokenHeader, TokenFor($"{shared.Host}:{shared.Port}"));
        SocialSdk.SharedServer = shared == null ? null : $"{shared.Host}:{shared.Port}";
        Network.Map(Deployment.HomeHost, home, homeToken);
        Network.Map(Deployment.SharedHost, shared == null ? home : Task.FromResult<EndPoint>(shared), sharedToken);
        // The testers' panel can switch battles to a second server on the same machine.
        var tests = new DnsEndPoint(shared?.Host ?? "localhost", TestBattlePort);
        Network.Map($"{Deployment.SharedHost}:{TestBattlePort}", Task.FromResult<EndPoint>(tests), sharedToken);
        // The game's own server is reachable on a machine without any network.
        Device.HasNetwork = static () => true;
    }

    /// <summary>One token for each server, so that no server learns what would let it pose as the player elsewhere.</summary>
    private static string TokenFor(string server)
    {
        var key = TokenPref + server.ToLowerInvariant();
        var token = Prefs.Has(key) ? Encryption.Decrypt(Prefs.GetString(key), GameConsts.SecretKey) : "";
        if (token.Length == TokenLength && token.All(char.IsAsciiHexDigit)) return token;
        token = RandomNumberGenerator.GetHexString(TokenLength, lowercase: true);
        Prefs.SetString(key, Encryption.Encrypt(token, GameConsts.SecretKey));
        Prefs.Save();
        return token;
    }
}
