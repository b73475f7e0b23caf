/*
 * Paints a 1000 by 1000 JPEG from a share request and the images under Resources. Draw lays the
 * background and picks the sender's face, then passes on to DrawResult for a single game or to
 * DrawBoard, which calls DrawRow for each player. Later shapes cover earlier ones, so the order of
 * drawing matters. The request must hold at least one row. Drawings on one instance must not
 * overlap, because the lettering resizes its shared fonts.
 */
using System.Globalization;
using SkiaSharp;

namespace Starlume.Services;

/// <summary>
/// The square picture of a share, in the game's look. It holds names, numbers and emblems but no words, so it suits every language.
/// </summary>
internal sealed class ShareCard(string contentFolder)
{
    private const int Side = 1000;
    private const float Middle = Side / 2f;

    private static readonly SKColor Ink = SKColor.Parse("#F5F3FF");
    private static readonly SKColor Pink = SKColor.Parse("#FF5C9E");
    private static readonly SKColor[] Medals = [SKColor.Parse("#FFC94A"), SKColor.Parse("#D6D0F0"), SKColor.Parse("#FF8A3D")];

    private readonly CardLettering _letters = new(Path.Combine(contentFolder, "Resources", "fonts"));
    private readonly CatalogueSong[] _songs = new Catalogue(contentFolder).Songs;

    /// <summary>Returns a JPEG file.</summary>
    /// <param name="avatar">The sender's avatar id, unchecked.</param>
    public byte[] Draw(ShareRequest request, string avatar)
    {
        using var surface = SKSurface.Create(new SKImageInfo(Side, Side));
        var canvas = surface.Canvas;
        canvas.Clear(SKColor.Parse("#241458"));
        // This constructor takes the four edges, unlike SKRect.Create, which takes a width and
        // height. The box is thus 1600 high, and the canvas shows only the part from 0 to 1000.
        Picture(canvas, "backdrop.png", new(0, -200, Side, Side + 400), stretch: true);
        Picture(canvas, "stars.png", new(0, -200, Side, Side + 600), stretch: true);
        Picture(canvas, "wordmark@2x.png", new(290, 24, 710, 154));
        // Only a parsed integer enters the file name, so "avatar_7" gives avatar_7.jpg. Other text
        // gives an empty name, which points to the folder itself; File.Exists is false for a
        // folder, so the default face is taken.
        var face = int.TryParse(avatar.Replace("avatar_", ""), CultureInfo.InvariantCulture, out var number)
            ? $"avatar/avatar_{number}.jpg" : "";
        if (!File.Exists(PathOf(face))) face = "avatar/avatar_default.jpg";
        if (request.TypeScene is "normalResultScore" or "challengeResult") DrawResult(canvas, request, face);
        else DrawBoard(canvas, request, face);
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Jpeg, 95);
        return data.ToArray();
    }

    private static string Number(int value) => value.ToString("N0", CultureInfo.InvariantCulture);

    private void DrawResult(SKCanvas canvas, ShareRequest request, string face)
    {
        var row = request.RawDataUser[0];
        Picture(canvas, CoverOf(request.SongName) ?? "app-icon.png", SKRect.Create(360, 164, 280, 280), radius: 48);
        _letters.Draw(canvas, request.SongName, new(Middle, 524), 64, Ink, SKTextAlign.Center, 900);
        for (var slot = 0; slot < 3; slot++)
        {
            // Stars fill the slots from the left first, then crowns replace them in the same
            // order: 2 gives star, star, empty, and 4 gives crown, star, star.
            var emblem = row.TotalCrown > slot + 3 ? "crown" : row.TotalCrown > slot ? "star" : "star-off";
            Picture(canvas, $"emblems/{emblem}@2x.png", SKRect.Create(295 + 130 * slot, slot == 1 ? 540 : 554, 150, 150));
        }

        _letters.Draw(canvas, Number(row.Score), new(Middle, 822), 160, Ink, SKTextAlign.Center, 900);
        // Centres face and name as one group: 80 for the face, 20 for the gap, then the name. A
        // name 300 wide puts the left edge at 300. The cap of 700 matches the room given to Draw
        // below, which shrinks longer names to it.
        var left = Middle - (100 + Math.Min(700, _letters.Measure(row.Name, 48))) / 2;
        Picture(canvas, face, SKRect.Create(left, 872, 80, 80), radius: 40);
        _letters.Draw(canvas, row.Name, new(left + 100, 928), 48, Ink, SKTextAlign.Left, 700);
    }

    private void DrawBoard(SKCanvas canvas, ShareRequest request, string face)
    {
        var showsScores = request.TypeScene is not ("friendLeaderboard" or "globalLeaderboard" or "rankUp");
        var hasSong = !string.IsNullOrEmpty(request.SongName);
        var cover = CoverOf(request.SongName);
        var side = hasSong ? 190 : 270;
        Picture(canvas, cover ?? "emblems/trophy@2x.png", SKRect.Create(Middle - side / 2f, 160, side, side),
            radius: cover == null ? 0 : 36);
        _letters.Draw(canvas, request.SongName, new(Middle, 424), 60, Ink, SKTextAlign.Center, 900);
        var rows = request.RawDataUser;
        // The rows share a band 492 high, starting at 468. Up to three rows get 164 each and are
        // centred in it, so a single row starts at 632; four get 123 each and fill it.
        var step = Math.Min(164, 492f / rows.Length);
        var top = 468 + (492 - step * rows.Length) / 2;
        // A player without a rank comes last, unless nobody has one.
        foreach (var row in rows.OrderBy(row => row.Rank > 0 ? row.Rank : int.MaxValue))
        {
            // An FbId marks the sender's row on any board, but the Me flag is ignored on the
            // global one.
            var isOwn = row.FbId != null || (row.Me && request.TypeScene != "globalLeaderboard");
            DrawRow(canvas, row, SKRect.Create(60, top, 880, step - 16), isOwn ? face : null, showsScores);
            top += step;
        }
    }

    private void DrawRow(SKCanvas canvas, ShareRow row, SKRect box, string? ownFace, bool showsScore)
    {
        // A placeholder row is drawn paler, with its text further left and without face or figure.
        var isFiller = row is { Name: "...", Score: 0, Level: 0 };
        using var paint = new SKPaint { IsAntialias = true, Color = ownFace != null ? Pink.WithAlpha(70) : SKColors.White.WithAlpha(22) };
        canvas.DrawRoundRect(box, 40, 40, paint);
        if (ownFace != null)
        {
            using var rim = new SKPaint { IsAntialias = true, Color = Pink, IsStroke = true, StrokeWidth = 4 };
            canvas.DrawRoundRect(box, 40, 40, rim);
        }

        var line = box.MidY + 17;
        var ink = isFiller ? Ink.WithAlpha(90) : Ink;
        var rankColour = row.Rank is >= 1 and <= 3 && !isFiller ? Medals[row.Rank - 1] : ink;
        _letters.Draw(canvas, row.Rank > 0 ? Number(row.Rank) : "-", new(box.Left + 70, line), 56, rankColour, SKTextAlign.Center, 110);
        _letters.Draw(canvas, row.Name, new(box.Left + (isFiller ? 140 : 250), line), 48, ink, SKTextAlign.Left, 350);
        if (isFiller) return;
        Picture(canvas, ownFace ?? "avatar/avatar_default.jpg", SKRect.Create(box.Left + 136, box.MidY - 45, 90, 90), radius: 45);
        // Leaves space for the crown when crowns are shown. Either way the figure reaches no
        // further left than 684, while the name ends by 660, so the two cannot meet.
        var right = box.Right - (showsScore ? 36 : 116);
        _letters.Draw(canvas, Number(showsScore ? row.Score : row.TotalCrown), new(right, line), 56, Ink, SKTextAlign.Right,
            showsScore ? 220 : 140);
        if (!showsScore) Picture(canvas, "emblems/crown@2x.png", SKRect.Create(box.Right - 116, box.MidY - 48, 96, 96));
    }

    private string? CoverOf(string? songName)
    {
        // The first song with this name decides. Callers get null when there is no cover file, and
        // draw the trophy or the app icon instead.
        var audio = _songs.FirstOrDefault(song => song.Name == songName)?["urlAudioFile"];
        var cover = $"covers/{Path.GetFileNameWithoutExtension(audio)}.jpg";
        return File.Exists(PathOf(cover)) ? cover : null;
    }

    private string PathOf(string name) => Path.Combine(contentFolder, "Resources", name);

    private void Picture(SKCanvas canvas, string name, SKRect box, float radius = 0, bool stretch = false)
    {
        using var image = SKImage.FromEncodedData(PathOf(name));
        // Keeps the proportions and centres the image in its box. The corners are then rounded on
        // the fitted box, not on the one passed in.
        if (!stretch) box = box.AspectFit(new SKSize(image.Width, image.Height));
        using var shape = new SKRoundRect(box, radius);
        // Without this pair of Save and Restore, the clip would also cut off everything drawn
        // later.
        canvas.Save();
        canvas.ClipRoundRect(shape, antialias: true);
        canvas.DrawImage(image, box, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        canvas.Restore();
    }
}
