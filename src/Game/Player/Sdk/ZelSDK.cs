using Starlume;
using Starlume.Engine;

namespace Zelltone.ZelSDK;

/// <summary>The SDK's registry. It builds the services that "zelsdk-services" lists from their templates, and finds them by type.</summary>
public sealed class ZelSDK : Component
{
    private const string Catalogue = "zelsdk-services";

    /// <summary>Gives an error text, which is null on success.</summary>
    public static event Action<string?>? OnInitComplete;

    public static ZelSDK? Instance { get; private set; }

    /// <summary>In the order of their creation.</summary>
    public List<IZelSDKService> services { get; } = [];

    public static void AutoStart() => new Node(nameof(ZelSDK)).Add<ZelSDK>();

    /// <summary>Null before the start, and for a service that is not registered.</summary>
    public static T? GetService<T>() where T : class => Instance.IfAlive()?.GetRequiredService<T>();

    public T? GetRequiredService<T>() where T : class => services.OfType<T>().FirstOrDefault();

    public IZelSDKService? GetRequiredService(Type type) => services.Find(type.IsInstanceOfType);

    public override void OnCreate()
    {
        if (Instance.Alive())
        {
            Node.Destroy();
            return;
        }

        Instance = this;
        Node.Keep();
        Init(BuiltIn.Load<string>(Catalogue));
    }

    /// <summary>Adds the services of a catalogue. Those created before a failure stay.</summary>
    public void Init(string? catalogue)
    {
        LogV2.Log("Start ZelSDK");
        string? error = null;
        try
        {
            foreach (var entry in JsonHelper.FromJsonToArray<Service>(catalogue ?? ""))
                if (entry.isEnable && Template.TryFind(entry.name)?.Build(Node).Get<IZelSDKService>() is { } service) services.Add(service);
        }
        catch (Exception exception)
        {
            error = exception.Message;
            LogV2.LogWarning("ZelSDK: " + error);
        }

        OnInitComplete?.Invoke(error);
    }
}

/// <summary>A service in the SDK's registry.</summary>
public interface IZelSDKService
{
    /// <summary>Gives the sender and an error text, which is null on success.</summary>
    event Action<object, string?>? OnInitComplete;

    bool IsInitialized { get; }
}
