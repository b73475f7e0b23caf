namespace Starlume;

public enum UserCredentialState { Revoked, Authorized, NotFound }

/// <summary>The answer of the platform's sign-in service.</summary>
public sealed record AppleSignInAnswer(
    UserCredentialState credentialState, string userId = "", string email = "", string displayName = "", string idToken = "",
    string? error = null);

/// <summary>The backend's list of the links of an account.</summary>
public sealed class LinkAccountResult
{
    public int result_code;
    public string? extra;
    public List<AccountInfo>? data;
}
