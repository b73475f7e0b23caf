namespace Starlume.Engine;

/// <summary>
/// Detects a sound file's format from its first bytes and decodes it; any failure on a damaged file becomes one exception type.
/// </summary>
internal static class AudioDecoder
{
    public static AudioClip Decode(byte[] file, string name)
    {
        try
        {
            var clip = file switch
            {
                [(byte)'R', (byte)'I', (byte)'F', (byte)'F', ..] => WavDecoder.Decode(file, name),
                [(byte)'O', (byte)'g', (byte)'g', (byte)'S', ..] => OggDecoder.Decode(file, name),
                _ => Mp3Decoder.Decode(file, name),
            };
            return clip.Samples > 0 ? clip : throw new AudioFormatException("it holds no samples");
        }
        catch (Exception e) when (e is not OutOfMemoryException)
        {
            throw new AudioFormatException($"Sound \"{name}\" ({file.Length} bytes) cannot be decoded: {e.Message}", e);
        }
    }
}
