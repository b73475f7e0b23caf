using System.Reflection;
using NLayer;

namespace Starlume.Engine;

/// <summary>
/// Corrects a table of the library's decoder. A short block has three windows, each with a volume of its own; in the highest band the
/// library gives all of them the first one's. Files with a variable bit rate would crackle at every drum.
/// </summary>
internal static class Mp3Windows
{
    private const BindingFlags Fields = BindingFlags.Instance | BindingFlags.NonPublic;

    /// <param name="decoder">It has decoded a frame, which made the table.</param>
    public static void Correct(MpegFrameDecoder decoder)
    {
        var layer = Read(decoder, "_layerIIIDecoder");
        if (Read(layer, "_cbwLookupS") is not byte[] windows || Read(layer, "_sfBandIndexS") is not int[] { Length: > 13 } bands) return;
        // At 24 kHz, a band of the long blocks ends at line 332.
        if (Read(layer, "_sfBandIndexL") is int[] ends && Read(layer, "_cbLookupL") is byte[] bandOf && ends[17] == 278)
            (ends[18], bandOf[330], bandOf[331]) = (332, 17, 17);
        var (first, width) = (bands[12] * 3, bands[13] - bands[12]);
        for (var line = first; line < windows.Length; line++) windows[line] = (byte)((line - first) / width);
    }

    private static object? Read(object? from, string field) => from?.GetType().GetField(field, Fields)?.GetValue(from);
}
