using System.Security.Cryptography;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The parent's check that guards kid mode. A desktop offers no screen lock to programs, so the first check lets the parent
/// choose a PIN, of which only a salted hash is stored.
/// </summary>
public static class DevicePasscode
{
    public const string SUCCESS = "success";
    public const string PASSCODE_NOT_SET = "Passcode not set";
    public const string CANCELED = "Canceled by user";
    public const string PinKey = "PREF_KID_MODE_PIN";
    public const string GuardKey = "PREF_IS_KID_MODE_USE_PASSCODE";

    private const int SaltBytes = 16;
    private const int HashBytes = 32;
    private const int Rounds = 100_000;

    public static event Action<string>? onEvaluatePolicyFinished;

    public static bool HasPin => Prefs.GetString(PinKey).Length > 0;

    /// <summary>Leaving kid mode needs the PIN.</summary>
    public static bool IsGuardOn
    {
        get => Prefs.GetInt(GuardKey) > 0;
        set
        {
            Prefs.SetInt(GuardKey, value ? 1 : 0);
            Prefs.Save();
        }
    }

    /// <summary>A check is possible: a PIN can be chosen on any machine.</summary>
    public static bool IsTouchIDSetup() => true;

    /// <summary>Asks for the PIN, or for a new one. The outcome arrives through <see cref="onEvaluatePolicyFinished"/>.</summary>
    public static void EvaluatePolicy()
    {
        if (IsGuardOn && !HasPin) OnEvaluatePolicyFinished(PASSCODE_NOT_SET);
        else ViewFramework.OpenPopup("PinPopup");
    }

    /// <summary>Asks for a new PIN, also where there is one. For the parent, outside kid mode.</summary>
    public static void ChoosePin() => ViewFramework.OpenPopup("PinPopup", true);

    public static void OnEvaluatePolicyFinished(string message) => onEvaluatePolicyFinished?.Invoke(message);

    public static void SetPin(string pin)
    {
        var salt = RandomNumberGenerator.GetBytes(SaltBytes);
        Prefs.SetString(PinKey, Convert.ToBase64String([.. salt, .. Hash(pin, salt)]));
        Prefs.Save();
    }

    public static bool IsPin(string pin)
    {
        var stored = new byte[SaltBytes + HashBytes];
        return Convert.TryFromBase64String(Prefs.GetString(PinKey), stored, out _)
            && CryptographicOperations.FixedTimeEquals(Hash(pin, stored[..SaltBytes]), stored.AsSpan(SaltBytes));
    }

    private static byte[] Hash(string pin, byte[] salt) =>
        Rfc2898DeriveBytes.Pbkdf2(pin, salt, Rounds, HashAlgorithmName.SHA256, HashBytes);
}
