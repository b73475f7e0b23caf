using System.Security.Cryptography;
using Starlume.Engine;

namespace Starlume.Game.Tests;

/// <summary>Caches decoded sound files across worlds. Decoding the menu music anew would be most of what starting a game costs.</summary>
internal static class DecodedSounds
{
    /// <summary>About five songs.</summary>
    private const long MaxSamples = 50_000_000;

    [KeptAcrossWorlds] private static readonly Dictionary<string, AudioClip> Clips = [];

    public static void Install()
    {
        var decode = AudioClip.Decoder;
        AudioClip.Decoder = (file, name) =>
        {
            var key = Convert.ToHexString(SHA1.HashData(file));
            lock (Clips)
            {
                if (Clips.TryGetValue(key, out var known)) return known.Copy(name);
            }

            var clip = decode(file, name);
            lock (Clips)
            {
                if (Clips.Values.Sum(kept => (long)kept.Samples * kept.Channels) > MaxSamples) Clips.Clear();
                Clips[key] = clip.Copy(name);
            }

            return clip;
        };
    }
}
