using Starlume.Engine;

namespace Starlume;

/// <summary>The red tile that shows where a wrong press landed. Themes with notes of their own have another look for it.</summary>
public class NoteDie : Component
{
    /// <summary>Board units of a short note.</summary>
    protected const float ShortNote = 480;

    /// <summary>Board units of the themed marker's two ends together.</summary>
    private const float Ends = 182;

    public SpriteRenderer? sprite;

    /// <summary>The themed marker's lower end, body and upper end.</summary>
    public Node[] layoutTiles = [];
    public Node? UIcurrent;
    public Node? UIthemes;

    private bool IsPlain => layoutTiles.Length < 3 || GlobalService.Instance is not { } session
        || session.actionPhaseThemes is "POPULAR" or "DEFAULT" || session.GetStylesTiles() == 0;

    /// <summary>Fits the marker to a note's height.</summary>
    public virtual void Setup(float height)
    {
        var isPlain = IsPlain;
        if (UIcurrent.Alive()) UIcurrent.Active = isPlain;
        if (UIthemes.Alive()) UIthemes.Active = !isPlain;
        if (isPlain)
        {
            Stretch(height);
            return;
        }

        var body = PercentOf(ShortNote - Ends, height - Ends);
        layoutTiles[1].Scale = layoutTiles[1].Scale with { Y = body };
        layoutTiles[2].Y = body * (ShortNote - Ends) / 100 + Ends / 2;
    }

    /// <param name="wait">Real seconds before the fade.</param>
    public virtual void FadeOut(float wait, float duration)
    {
        if (IsPlain) Fade(sprite, wait, duration);
        else foreach (var part in layoutTiles) Fade(part.Get<SpriteRenderer>(), wait, duration);
    }

    /// <summary>The picture is sliced, so that its rim keeps its width.</summary>
    protected void Stretch(float height)
    {
        if (sprite.Alive()) sprite.Size = sprite.Size with { Y = PercentOf(ShortNote, height) * ShortNote / 100 / sprite.Node.Scale.Y };
    }

    /// <summary>In whole percent, and a hair less, so that the marker stays within the note.</summary>
    private static float PercentOf(float whole, float height) => MathF.Truncate(height / whole * 100 / 1.01f);

    private static void Fade(SpriteRenderer? part, float wait, float duration)
    {
        if (part.Alive()) Tween.Call(part, wait, () => part.FadeTo(0, duration)).RealTime();
    }
}

/// <summary>A marker whose ends keep their shape on long notes.</summary>
public sealed class NoteDieOp4 : NoteDie
{
    public const int SIZE_IMG_TOP_BOT = 150;

    public Node top = null!;
    public Node bot = null!;

    /// <summary>Where the upper end belongs.</summary>
    public Node posTop = null!;

    /// <summary>The look of a short marker.</summary>
    public Node noteSimple = null!;

    public override void Setup(float height)
    {
        LogV2.Log("Setup die: " + height);
        var isShort = height <= ShortNote;
        noteSimple.Active = isShort;
        top.Active = bot.Active = !isShort;
        if (sprite.Alive()) sprite.Node.Active = !isShort;
        if (isShort) return;
        Stretch(height - SIZE_IMG_TOP_BOT);
        top.WorldPosition = posTop.WorldPosition;
    }
}
