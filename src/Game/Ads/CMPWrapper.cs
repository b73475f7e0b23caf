namespace Starlume;

/// <summary>Stub of the consent manager: no consent is required.</summary>
public static class CMPWrapper
{
    public static bool consentCheckPassed => true;

    public static void TryLoadConsentForm() { }
}
