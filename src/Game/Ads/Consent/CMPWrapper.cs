/*
 * Runs the consent check, from a status request at start to a single result, ConsentCheckPassed.
 * OnStart asks ConsentService for an update, and OnConsentInfoUpdated passes the check at once
 * when consent is obtained or not required. When it is still required, the check stays open until
 * a caller runs TryLoadConsentForm, which loads the form, shows it and passes once it is
 * dismissed. The paths that pass all end in PassConsentCheck, which sets the flag and runs the
 * callback. ShowPrivacyOptionsForm loads its own form and leaves this state alone.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Checks at each start whether the player's consent is needed, and shows the form if so. The game never waits for it: while the
/// check is open, only the ad at launch is skipped.
/// </summary>
public sealed class CMPWrapper : MonoSingleton<CMPWrapper>
{
    private const int NetworkError = 2;
    private const int InvalidOperation = 3;

    private ConsentForm? _consentForm;

    /// <summary>
    /// Kept after it has run, so it runs again on each pass, for example when TryLoadConsentForm is
    /// called after the check has passed.
    /// </summary>
    public Action? OnConsentCheckPassed { get; set; }

    /// <summary>Runs when the form is shown.</summary>
    public Action? OnConsentFormLoaded { get; set; }

    public bool ConsentCheckPassed { get; private set; }

    public bool isPrivacyOptionsRequired => ConsentService.Status == ConsentStatus.Required;

    public override void OnStart() => CheckConsentInformation();

    public void CheckConsentInformation()
    {
        ConsentService.Update(new(TagForUnderAgeOfConsent: false, DebugGeography.EEA, [ConsentService.TestDeviceId]), OnConsentInfoUpdated);
        LogV2.Log("[CMP] Updating consent info...");
    }

    public void OnConsentInfoUpdated(FormError? error)
    {
        if (error != null)
        {
            Log(error);
            // Codes 2 and 3 pass the check without an answer; after another code it stays open,
            // and TryLoadConsentForm can still settle it.
            if (error.ErrorCode is NetworkError or InvalidOperation) PassConsentCheck();
        }
        else if (ConsentService.IsConsentFormAvailable)
        {
            var isObtained = ConsentService.Status == ConsentStatus.Obtained;
            if (isObtained) PassConsentCheck();
            // PassConsentCheck goes through MainThread.Do, so ConsentCheckPassed may still be
            // false here; isObtained keeps the message right.
            LogV2.Log($"[CMP] Consent form available, consent {(isObtained || ConsentCheckPassed ? "" : "not ")}obtained");
        }
        else if (ConsentService.Status == ConsentStatus.NotRequired)
        {
            PassConsentCheck();
            LogV2.Log("[CMP] Consent form not required");
        }
    }

    public void TryLoadConsentForm() => MainThread.Do(() =>
    {
        if (ConsentCheckPassed)
        {
            PassConsentCheck();
            return;
        }

        ConsentService.LoadForm(OnLoadConsentForm);
        LogV2.Log("[CMP] Loading consent form...");
    });

    public void OnLoadConsentForm(ConsentForm? form, FormError? error)
    {
        if (Failed(error)) return;
        _consentForm = form;
        switch (ConsentService.Status)
        {
            case ConsentStatus.Required:
                form?.Show(OnFormDismissed);
                OnConsentFormLoaded?.Invoke();
                break;
            case ConsentStatus.NotRequired or ConsentStatus.Obtained:
                PassConsentCheck();
                break;
        }
    }

    public void OnFormDismissed(FormError? error)
    {
        if (Failed(error)) return;
        PassConsentCheck();
        LogV2.Log($"[CMP] Consent check passed. Status: {ConsentService.Status}");
    }

    public void PassConsentCheck() => MainThread.Do(() =>
    {
        Clock.Scale = 1;
        // Set before the callback runs, so that a handler that reads the flag already sees true.
        ConsentCheckPassed = true;
        OnConsentCheckPassed?.Invoke();
        LogV2.Log("[CMP] Setting time scale to 1 as consent check has been passed.");
    });

    /// <summary>Passes the check unless a form has been loaded.</summary>
    public void TrySkipConsentCheck()
    {
        LogV2.Log("[CMP] Trying to skip consent check...");
        if (!ConsentCheckPassed && _consentForm == null) PassConsentCheck();
    }

    /// <summary>Lets the player change the answer. The callback gets true once the form is gone, also if it never came.</summary>
    public void ShowPrivacyOptionsForm(Action<bool>? callback)
    {
        LogV2.Log("Showing privacy options form.");
        ConsentService.LoadForm((form, loadError) =>
        {
            if (loadError != null) LogV2.LogWarning("Error showing privacy options form with error: " + loadError.Message);
            // The service hands over either a form or an error. Without a form the callback runs
            // here, otherwise when the form is dismissed or cannot be shown, so the caller is
            // answered on each path.
            if (form == null) callback?.Invoke(true);
            form?.Show(error =>
            {
                if (error != null) Log(error);
                callback?.Invoke(true);
            });
        });
    }

    private static void Log(FormError error) => LogV2.LogWarning($"[CMP] {error.Message}. Code: {error.ErrorCode}");

    /// <summary>
    /// Returns true when the caller must stop. A failed first load also passes the check, because
    /// _consentForm is still null then.
    /// </summary>
    private bool Failed(FormError? error)
    {
        if (error == null) return false;
        Log(error);
        TrySkipConsentCheck();
        return true;
    }
}
