using System.Runtime.InteropServices;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>
/// Draws many pictures or triangles at once. The drawing library's own methods for it take whole arrays and make an object
/// for each call; these take slices of reused arrays, so that a frame allocates nothing.
/// </summary>
internal static unsafe partial class NativeDrawing
{
    private const string Library = "libSkiaSharp";

    /// <summary>Pictures cut from one image, each scaled, turned and tinted.</summary>
    public static void DrawAtlas(
        SKCanvas canvas, SKImage image, ReadOnlySpan<SKRotationScaleMatrix> places, ReadOnlySpan<SKRect> cuts, ReadOnlySpan<uint> colors,
        SKPaint paint)
    {
        var sampling = new SKSamplingOptions(SKFilterMode.Linear);
        fixed (SKRotationScaleMatrix* place = places)
        fixed (SKRect* cut = cuts)
        fixed (uint* color = colors)
            sk_canvas_draw_atlas(canvas.Handle, image.Handle, place, cut, color, places.Length, SKBlendMode.Modulate, &sampling, null,
                paint.Handle);
    }

    /// <summary>Triangles with a colour and a texture coordinate at each vertex.</summary>
    public static void DrawTriangles(
        SKCanvas canvas, ReadOnlySpan<SKPoint> corners, ReadOnlySpan<SKPoint> texture, ReadOnlySpan<uint> colors,
        ReadOnlySpan<ushort> triangles, SKPaint paint)
    {
        nint vertices;
        fixed (SKPoint* corner = corners)
        fixed (SKPoint* point = texture)
        fixed (uint* color = colors)
        fixed (ushort* index = triangles)
            vertices = sk_vertices_make_copy(SKVertexMode.Triangles, corners.Length, corner, point, color, triangles.Length, index);
        if (vertices == 0) return;
        sk_canvas_draw_vertices(canvas.Handle, vertices, SKBlendMode.Modulate, paint.Handle);
        sk_vertices_unref(vertices);
    }

    /// <summary>Returns what was recorded, which the caller releases, and begins the next recording on the same canvas.</summary>
    public static nint TakeRecording(SKPictureRecorder recorder, SKRect area)
    {
        var picture = sk_picture_recorder_end_recording(recorder.Handle);
        sk_picture_recorder_begin_recording(recorder.Handle, &area);
        return picture;
    }

    public static void DrawRecording(nint canvas, nint picture) => sk_canvas_draw_picture(canvas, picture, null, 0);

    public static void ReleaseRecording(nint picture) => sk_picture_unref(picture);

    [LibraryImport(Library)]
    private static partial nint sk_picture_recorder_begin_recording(nint recorder, SKRect* area);

    [LibraryImport(Library)]
    private static partial nint sk_picture_recorder_end_recording(nint recorder);

    [LibraryImport(Library)]
    private static partial void sk_canvas_draw_picture(nint canvas, nint picture, SKMatrix* matrix, nint paint);

    [LibraryImport(Library)]
    private static partial void sk_picture_unref(nint picture);

    [LibraryImport(Library)]
    private static partial void sk_canvas_draw_atlas(
        nint canvas, nint image, SKRotationScaleMatrix* places, SKRect* cuts, uint* colors, int count, SKBlendMode mode,
        SKSamplingOptions* sampling, SKRect* cull, nint paint);

    [LibraryImport(Library)]
    private static partial nint sk_vertices_make_copy(
        SKVertexMode mode, int count, SKPoint* corners, SKPoint* texture, uint* colors, int indexCount, ushort* indices);

    [LibraryImport(Library)]
    private static partial void sk_canvas_draw_vertices(nint canvas, nint vertices, SKBlendMode mode, nint paint);

    [LibraryImport(Library)]
    private static partial void sk_vertices_unref(nint vertices);
}
