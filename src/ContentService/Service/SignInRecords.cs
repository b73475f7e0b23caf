namespace Music.QVN;

/// <summary>The body of "/init".</summary>
public sealed class InitRequest
{
    public string access_key = "";
    public string device_id = "";
    public string region = "";
}

/// <summary>The body of "/refresh".</summary>
public sealed class RefreshRequest
{
    public string refresh_token = "";
}

/// <summary>The answer to "/refresh": new tokens and the media base URL.</summary>
public class RefreshResponse : Response
{
    public string game = "";
    public string media = "";
    public string refresh_token = "";
    public string token = "";
}

/// <summary>The answer to "/init": what a refresh gives, and the service's ids for the game.</summary>
public sealed class InitResponse : RefreshResponse
{
    public string game_id = "";
    public string product_code = "";
}
