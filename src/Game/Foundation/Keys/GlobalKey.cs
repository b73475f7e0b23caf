using Starlume.Engine;

namespace Starlume;

/// <summary>The keys that a deployment sets in the template "GameKey".</summary>
public sealed class GameKey : Component
{
    public string key = "";

    /// <summary>The pass phrase of enciphered charts.</summary>
    public string midiKey = "";

    /// <summary>The Fernet key of song-analysis files.</summary>
    public string levelKey = "";

    public string gKey = "";
}

/// <summary>Hands out the keys of the template "GameKey", which is read once.</summary>
public sealed class GlobalKey : SingletonMono<GlobalKey>
{
    private GameKey? gamekey;

    private GameKey Keys => gamekey.IfAlive() ?? (gamekey = Template.Find("GameKey").Build<GameKey>(Node));

    public string GetGlobalKey() => Keys.key;
    public string GetMidiKey() => Keys.midiKey;
    public string GetLevelKey() => Keys.levelKey;
    public string GetGKey() => Keys.gKey;

    public override void OnStart() => Node.GetOrAdd<GlobalData>();
}

/// <summary>Lets its object outlive scene loads. Of several objects of one name the first stays.</summary>
public sealed class GlobalData : Component
{
    private static readonly Dictionary<string, Node> cache = [];

    public override void OnCreate()
    {
        if (cache.TryGetValue(Name, out var first) && first.Alive() && first != Node)
        {
            Node.Destroy();
            return;
        }

        cache[Name] = Node;
        Node.Keep();
    }
}
