using Starlume;

namespace Mutiplayer;

/// <summary>The settings of the connection to the battle server.</summary>
public sealed class ConfigSocketClient
{
    public string url = Deployment.Battle;
    public int reconnectDelay = 5; // seconds between the checks of a live connection
    public float ackExpirationTime = 1800; // seconds after which an unanswered request is forgotten
    public float pingInterval = 25; // seconds
    public float pingTimeout = 60; // seconds without a ping after which the connection is closed
    public int reconnectionAttempts; // 0: no limit
}
