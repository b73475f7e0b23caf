using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>The backend platform's sign-in service. The desktop's is always there and knows the player by the installation.</summary>
public sealed class BackendAuth
{
    public string UserId { get; } = Device.Id;
}

/// <summary>Checks what the backend platform depends on, and then hands out its services. If the check fails, they never come.</summary>
public sealed class FirebaseServiceManager : MonoSingleton<FirebaseServiceManager>
{
    private readonly TaskCompletionSource _ready = new();
    private BackendAuth? _auth;

    public DependencyStatus dependencyStatus { get; private set; } = DependencyStatus.Other;

    public void Init() => StartRoutine(CheckAndFixDependencies());

    public Task WaitUntilDependenciesReady() => _ready.Task;

    public async Task<BackendAuth> GetFirebaseAuthAsync()
    {
        await WaitUntilDependenciesReady();
        return _auth!;
    }

    /// <summary>Completes with null: the analytics channel starts its own service.</summary>
    public async Task<object?> GetFirebaseAnalyticsAsync()
    {
        await WaitUntilDependenciesReady();
        return null;
    }

    public void InitializeFirebaseServices() => _auth = new BackendAuth();

    private IEnumerator CheckAndFixDependencies()
    {
        DependencyStatus? answer = null;
        AnalyticsSdk.CheckDependencies(status => answer = status);
        while (answer == null) yield return null;
        dependencyStatus = answer.Value;
        if (dependencyStatus != DependencyStatus.Available)
        {
            LogV2.LogError($"Could not resolve all Firebase dependencies: {dependencyStatus}", verbose: true);
            yield break;
        }

        InitializeFirebaseServices();
        _ready.TrySetResult();
    }
}
