using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Finds the player's country once in a run. Until there is an answer it counts as "us".
/// Testers force a country with the preference "gm_tool_force_country".
/// </summary>
public sealed class GeoLocationManager : MonoSingleton<GeoLocationManager>
{
    private const string GEOLOCATION_KEY = "geolocation";
    private const string BACKUP_CODE = "backup_country_code";
    private const string ForcedKey = "gm_tool_force_country";

    /// <summary>
    /// Seconds without an answer after which the lookup is given up. The game's own server may still be starting, and the game's start
    /// does not wait that long.
    /// </summary>
    private const double Patience = 10;

    private CountryCodeModel? countryCode;

    /// <summary>The lookup runs; the start of the game waits for it, but not for long.</summary>
    public bool waitingRequest { get; private set; }

    /// <summary>The country as far as it is known.</summary>
    public CountryCodeModel? CountryCode
    {
        get
        {
            if (Forced is { Length: > 0 } forced)
                countryCode = new() { country = forced, countryCode = forced };
            return countryCode;
        }
    }

    private static string Forced => Prefs.GetString(ForcedKey).ToLowerInvariant();

    public override void OnStart() => Initialize();

    /// <summary>Two letters in lower case, or empty.</summary>
    public string GetCountryCode()
    {
        if (CountryCode?.countryCode is { Length: > 0 } known)
            return known.ToLowerInvariant();
        if (Prefs.GetString(BACKUP_CODE) is { Length: > 0 } last)
            return last.ToLowerInvariant();
        return Device.Language switch
        {
            "Japanese" => "jp",
            "Korean" => "kr",
            "Vietnamese" => "vn",
            _ => "",
        };
    }

    /// <summary>Starts the lookup, the first time.</summary>
    public void Initialize()
    {
        if (Forced.Length > 0 || countryCode is not null)
            return;
        countryCode = new() { country = "us", countryCode = "us" };
        StartRoutine(LookUp());
    }

    /// <summary>The last good answer, or the one that the game ships.</summary>
    public string GetLocalLocation() =>
        Prefs.GetString(GEOLOCATION_KEY) is { Length: > 0 } stored ? stored : BuiltIn.Load<string>(GEOLOCATION_KEY) ?? "";

    private IEnumerator LookUp()
    {
        waitingRequest = true;
        using var call = WebCall.Get(GameConfigModel.CHECK_GEO_IP_URL);
        call.TimeLimit = Patience;
        yield return call.Start();
        waitingRequest = false;
        if (call.Error != null)
            LogV2.LogWarning("Loi lay IP: " + call.Error);
        else if (call.Text.Contains("country"))
            OnCompletedRequest(call.Text);
    }

    private void OnCompletedRequest(string text)
    {
        // A network that asks for a sign-in answers with a page of its own, which is not a record.
        if (JsonMapper.General.TryRead<CountryCodeModel>(text, out var found, out _))
        {
            LogV2.Log("SAVE LOCATION");
            Prefs.SetString(GEOLOCATION_KEY, text);
        }
        else if (!JsonMapper.General.TryRead(GetLocalLocation(), out found, out _))
        {
            found = new();
        }

        countryCode = found;
        Prefs.SetString(BACKUP_CODE, found.countryCode);
        Prefs.Save();
        LogV2.Log("Lay vi tri xong: " + found.countryCode);
    }
}
