namespace Starlume.Services;

/// <summary>
/// Runs what keeps a processor busy, one after the other. Whoever waits holds no thread, so that other requests go on meanwhile.
/// </summary>
public sealed class LongJobs(Limits limits)
{
    private readonly SemaphoreSlim _turn = new(1);

    /// <exception cref="Refusal">The caller's network address has enough jobs waiting.</exception>
    public async Task<T> Run<T>(HttpContext context, Func<T> job)
    {
        var address = Limits.AddressOf(context);
        if (!limits.Jobs.Take(address)) throw Refusal.TooMany();
        try
        {
            await _turn.WaitAsync(context.RequestAborted);
            try
            {
                return job();
            }
            finally
            {
                _turn.Release();
            }
        }
        finally
        {
            limits.Jobs.GiveBack(address);
        }
    }
}
