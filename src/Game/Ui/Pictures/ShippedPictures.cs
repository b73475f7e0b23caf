/*
 * Serves pictures by path and pixel size, each pair being a separate entry. Find looks only in
 * memory; Read queues a job, which a background worker decodes and hands back through the main
 * queue to Finish. Finish stores the sprite, answers the waiting requests and evicts old pictures.
 * The worker touches only the job stack, the reading flag and the jobs themselves, so the
 * dictionaries, the usage list and the pixel total need no lock as long as Find and Read stay on
 * the main thread.
 */
using System.Collections.Concurrent;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Reads shipped pictures on a worker thread, the newest request first, and skips those that nobody wants any more, so that a
/// list can be flung through without a pause. The most recently used ones stay in memory.
/// </summary>
internal sealed class ShippedPictures : MonoSingleton<ShippedPictures>
{
    /// <summary>Pixels kept: several screens full of cards.</summary>
    private const int Kept = 64 * 160 * 160;

    private readonly Dictionary<(string Path, int Pixels), Sprite> _ready = [];
    private readonly List<(string Path, int Pixels)> _oldestFirst = [];
    private readonly Dictionary<(string Path, int Pixels), Job> _jobs = [];
    private readonly ConcurrentStack<Job> _queue = new();
    /// <summary>
    /// Sum of width times height over the textures in _ready; adding and evicting must both adjust
    /// it.
    /// </summary>
    private int _pixels;
    /// <summary>
    /// 1 while a worker is responsible for the queue, otherwise 0.
    /// </summary>
    private int _isReading;

    /// <summary>The enabled views; what they show is never evicted.</summary>
    public static HashSet<PictureView> Views { get; } = [];

    public Sprite? Find(string path, int pixels)
    {
        if (!_ready.TryGetValue((path, pixels), out var picture)) return null;
        // Moving the key to the end marks it as just used, because eviction starts at the front.
        _oldestFirst.Remove((path, pixels));
        _oldestFirst.Add((path, pixels));
        return picture;
    }

    public void Read(string path, int pixels, PictureRequest request)
    {
        var isNew = !_jobs.TryGetValue((path, pixels), out var job);
        // Requests for the same key join the pending job, so the file is decoded once for them
        // all.
        job ??= _jobs[(path, pixels)] = new Job(path, pixels, BuiltIn.FileOf(path, typeof(Texture)));
        job.Requests.Enqueue(request);
        if (isNew) Queue(job);
    }

    private void Queue(Job job)
    {
        _queue.Push(job);
        if (Interlocked.Exchange(ref _isReading, 1) == 0) Background.Run(Work);
    }

    private void Work()
    {
        do
        {
            while (_queue.TryPop(out var next))
            {
                var job = next;
                var isSkipped = !job.IsWanted;
                var texture = isSkipped ? null : Decode(job);
                MainQueue.Post(() => Finish(job, texture, isSkipped));
            }

            Volatile.Write(ref _isReading, 0);
        }
        while (!_queue.IsEmpty && Interlocked.Exchange(ref _isReading, 1) == 0);
    }

    private static Texture? Decode(Job job)
    {
        try
        {
            return job.File == null ? null : Texture.Decode(File.ReadAllBytes(job.File), job.Path, job.Pixels);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            EngineLog.Warning($"The picture '{job.Path}' cannot be read: {exception.Message}");
            return null;
        }
    }

    private void Finish(Job job, Texture? texture, bool wasSkipped)
    {
        if (IsDestroyed)
        {
            texture?.Destroy();
            return;
        }

        // Somebody may have joined since the worker passed it over.
        if (wasSkipped && job.IsWanted)
        {
            Queue(job);
            return;
        }

        var key = (job.Path, job.Pixels);
        // Removed before the answers go out, so that a later Read starts a new job instead of
        // joining a finished one.
        _jobs.Remove(key);
        if (texture.Alive() && _ready.TryAdd(key, new Sprite(texture)))
        {
            _oldestFirst.Add(key);
            _pixels += texture.Width * texture.Height;
        }

        // A failed or skipped picture has no entry, unless one was already stored, and is answered
        // with null.
        foreach (var request in job.Requests) request.Answer(_ready.GetValueOrDefault(key));
        Evict();
    }

    /// <summary>The newest picture stays, however large.</summary>
    private void Evict()
    {
        for (var i = 0; _pixels > Kept && i < _oldestFirst.Count - 1; i++)
        {
            var picture = _ready[_oldestFirst[i]];
            if (Views.Any(view => view.Picture == picture)) continue;
            _ready.Remove(_oldestFirst[i]);
            // The next key slides into this index, so the step back keeps the loop from passing
            // over it.
            _oldestFirst.RemoveAt(i--);
            _pixels -= picture.Texture.Width * picture.Texture.Height;
            picture.Texture.Destroy();
        }
    }

    private sealed record Job(string Path, int Pixels, string? File)
    {
        /// <summary>
        /// Concurrent because Read may add a request while the worker evaluates IsWanted.
        /// </summary>
        public ConcurrentQueue<PictureRequest> Requests { get; } = new();
        public bool IsWanted => Requests.Any(request => request.IsWanted);
    }
}
