/*
 * Wraps the sound and picture decoders in caches keyed by a hash of the file's bytes, so the same
 * content is found again under another name. Install captures the decoders that are set at that
 * moment, so it must run after they are in place. On a miss the caller gets the fresh result and
 * the cache keeps its own copy.
 */
using System.Security.Cryptography;
using SkiaSharp;
using Starlume.Engine;

namespace Starlume.Game.Tests;

/// <summary>Caches decoded sounds and pictures across worlds. Decoding them anew would be most of what starting a game costs.</summary>
internal static class DecodedFiles
{
    public static void Install()
    {
        var decodeSound = AudioClip.Decoder;
        var sounds = new Cache<AudioClip>(clip => 2L * clip.Samples * clip.Channels, clip => clip.Destroy());
        AudioClip.Decoder = (file, name) => sounds.Get(KeyOf(file), () => decodeSound(file, name), clip => clip.Copy(name));

        var decodePicture = Texture.Decoder;
        var pictures = new Cache<SKBitmap>(bitmap => bitmap.ByteCount, bitmap => bitmap.Dispose());
        // The key includes enough because the decoder receives it too, so its result may depend on
        // it.
        Texture.Decoder = (file, enough) => pictures.Get($"{KeyOf(file)} {enough}", () => decodePicture(file, enough), SharePixels);
    }

    private static string KeyOf(byte[] file) => Convert.ToHexString(SHA256.HashData(file));

    private static SKBitmap SharePixels(SKBitmap bitmap)
    {
        var copy = new SKBitmap();
        // The subset spans the whole picture and shares its pixel memory, which stays alive until
        // the last bitmap using it is disposed.
        bitmap.ExtractSubset(copy, bitmap.Info.Rect);
        return copy;
    }

    /// <summary>Hands out copies, which their users may destroy. Thread-safe; it starts afresh when it is full.</summary>
    private sealed class Cache<T>(Func<T, long> bytesOf, Action<T> free) where T : class
    {
        private const long MaxBytes = 150_000_000;
        private readonly Dictionary<string, T> _entries = [];

        public T Get(string key, Func<T> decode, Func<T, T> copy)
        {
            lock (_entries)
            {
                if (_entries.TryGetValue(key, out var known)) return copy(known);
            }

            var fresh = decode();
            lock (_entries)
            {
                // The sum is checked before adding, so the last entry may take the cache past the
                // limit.
                if (_entries.Values.Sum(bytesOf) > MaxBytes)
                {
                    foreach (var entry in _entries.Values) free(entry);
                    _entries.Clear();
                }

                // Decoding runs outside the lock, so two threads may decode the same file. The
                // first copy stays, since overwriting it would drop an entry without freeing it.
                if (!_entries.ContainsKey(key)) _entries[key] = copy(fresh);
            }

            return fresh;
        }
    }
}
