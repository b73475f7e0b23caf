using Starlume.Engine;

namespace Starlume;

/// <summary>A group of characters for each mood background.</summary>
public sealed class ThemeFilm : PerformerTheme
{
    public Node[] modeChangeCharacters = [];

    protected override bool HasPicturesFor(int index) => GroupOf(index) < modeChangeCharacters.Length;

    protected override void ShowMood(int index) => modeChangeCharacters.ShowOnly(GroupOf(index));

    private static int GroupOf(int index) => index == 4 ? 3 : index;
}

/// <summary>A stage light that follows the mood and blinks at every tap.</summary>
public sealed class ThemeStage() : PerformerTheme(BlinkSeconds)
{
    private const float BlinkSeconds = 0.3f;

    public SpriteRenderer stageLight = null!;
    public Sprite[] modeChangeStageLights = [];

    private float _from;
    private float _goal;
    private float _progress = 1;

    public override void OnFrame()
    {
        base.OnFrame();
        if (_progress >= 1) return;
        _progress = Math.Min(1, _progress + Clock.Delta / BlinkSeconds);
        stageLight.Alpha = float.Lerp(_from, _goal, Ease.OutQuad(_progress));
    }

    protected override void ShowMood(int index) => stageLight.ShowEntry(modeChangeStageLights, index);

    protected override bool OnTap()
    {
        FadeLight(1);
        return true;
    }

    protected override void AfterTap() => FadeLight(0.5f);

    // Not a tween, which would allocate at every tap.
    private void FadeLight(float alpha)
    {
        _from = stageLight.Alpha;
        _goal = alpha;
        _progress = 0;
    }
}
