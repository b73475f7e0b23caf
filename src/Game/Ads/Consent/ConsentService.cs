using Starlume.Engine;

namespace Starlume;

public enum ConsentStatus { Unknown, NotRequired, Required, Obtained }

public enum DebugGeography { Disabled, EEA, NotEEA }

public sealed record FormError(int ErrorCode, string Message);

/// <summary>The debug geography applies only to the listed devices.</summary>
public sealed record ConsentRequestParameters(bool TagForUnderAgeOfConsent, DebugGeography DebugGeography,
    List<string> TestDeviceHashedIds);

/// <summary>The question whether ads may be personalised; it is also the data of its popup.</summary>
public sealed class ConsentForm
{
    private Action<FormError?>? _onDismissed;

    public void Show(Action<FormError?> onDismissed)
    {
        _onDismissed = onDismissed;
        if (!ViewFramework.OpenPopup("ConsentFormPopup", this).Alive()) onDismissed(new(1, "The form could not be shown"));
    }

    /// <param name="isAllowed">Null when the form was closed without an answer; the stored one then stays.</param>
    public void Dismiss(bool? isAllowed)
    {
        if (isAllowed is { } answer) ConsentService.Store(answer);
        _onDismissed?.Invoke(null);
    }
}

/// <summary>
/// Stands in for a consent-management service. Our own ads use no personal data, so only a test device needs consent. Answers
/// come in the next frame.
/// </summary>
public static class ConsentService
{
    /// <summary>The standard preference from which ad networks read the providers that the player has agreed to.</summary>
    public const string AdditionalConsentKey = "IABTCF_AddtlConsent";

    /// <summary>The id that this machine has while <see cref="TestDeviceKey"/> is 1.</summary>
    public const string TestDeviceId = "starlume-test-device";

    public const string TestDeviceKey = "gm_consent_test_device";

    private const string NoProviders = "1~";
    private const string MediationProvider = "2878";

    private static bool? _isNeeded;

    /// <summary>For testers: what an update fails with.</summary>
    public static FormError? UpdateError { get; set; }

    /// <summary>For testers: what loading a form fails with.</summary>
    public static FormError? LoadError { get; set; }

    public static bool IsConsentFormAvailable => _isNeeded == true;

    public static ConsentStatus Status => _isNeeded switch
    {
        null => ConsentStatus.Unknown,
        false => ConsentStatus.NotRequired,
        true => Prefs.Has(AdditionalConsentKey) ? ConsentStatus.Obtained : ConsentStatus.Required,
    };

    public static void Update(ConsentRequestParameters request, Action<FormError?> onUpdated) => MainThread.Do(() =>
    {
        var isListed = Prefs.GetInt(TestDeviceKey) == 1 && request.TestDeviceHashedIds.Contains(TestDeviceId);
        if (UpdateError == null) _isNeeded = isListed && request is { DebugGeography: DebugGeography.EEA, TagForUnderAgeOfConsent: false };
        onUpdated(UpdateError);
    });

    public static void LoadForm(Action<ConsentForm?, FormError?> onLoaded) =>
        MainThread.Do(() => onLoaded(LoadError == null ? new ConsentForm() : null, LoadError));

    internal static void Store(bool isAllowed)
    {
        Prefs.SetString(AdditionalConsentKey, isAllowed ? NoProviders + MediationProvider : NoProviders);
        Prefs.Save();
    }
}
