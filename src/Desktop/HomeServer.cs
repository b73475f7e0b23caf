using System.Net;
using Starlume.Engine;
using Starlume.Services;

namespace Starlume.Desktop;

/// <summary>The game's own server, inside this process. The game goes on without it when it cannot start.</summary>
internal sealed class HomeServer : IDisposable
{
    private static readonly TimeSpan StopLimit = TimeSpan.FromSeconds(2);

    private readonly TaskCompletionSource<EndPoint> _endPoint = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private Task<Server?>? _server;

    /// <summary>Completes when the server is up.</summary>
    public Task<EndPoint> EndPoint => _endPoint.Task;

    /// <summary>Call after the first frame: started earlier, the server delays it by 0.2 s.</summary>
    public void Start()
    {
        var options =
            new ServerOptions(Files.DataFolder, Files.ContentFolder) { Country = Device.Region, LogError = text => EngineLog.Error(text) };
        _server = Task.Run(() => Run(options));
    }

    public void Dispose() => Task.Run(Stop).Wait(StopLimit);

    private async Task<Server?> Run(ServerOptions options)
    {
        try
        {
            var server = await Server.Start(options);
            _endPoint.SetResult(server.EndPoint);
            return server;
        }
        catch (Exception exception)
        {
            EngineLog.Error($"The game's services cannot start: {exception.Message}");
            _endPoint.SetException(exception);
            return null;
        }
    }

    private async Task Stop()
    {
        if (_server != null && await _server is { } server) await server.DisposeAsync();
    }
}
