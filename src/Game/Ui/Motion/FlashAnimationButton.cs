using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Runs an image through a row of pictures after every pause; another node pops with the second picture.</summary>
public sealed class FlashAnimationButton : Component
{
    private float _time;
    private int _shown;

    /// <summary>The image on this node when unset.</summary>
    public UiImage? mainAnm;

    public Node? itemScale;

    /// <summary>The folder of the shipped resources that holds the pictures.</summary>
    public string folder = "Sprites/flash";

    public List<string> listImage = ["f0", "f1", "f2", "f3", "f4", "f0"];

    /// <summary>Seconds for each picture.</summary>
    public float changeImgValue = 0.15f;

    /// <summary>The pause before each flash.</summary>
    public float timeLoopFlash = 1;

    /// <summary>An extra pause before the first flash.</summary>
    public float timeDelayFlash;

    public float scaleValue = 1.4f;
    public float timeScaling = 0.3f;

    public override void OnEnable() => MenuContext();

    /// <summary>Starts over.</summary>
    [Bindable]
    public void MenuContext()
    {
        _time = -Math.Max(0, timeDelayFlash) - timeLoopFlash;
        if (listImage.Count > 0) Show(0);
    }

    public override void OnFrame()
    {
        _time += Clock.Delta;
        var cycle = listImage.Count * changeImgValue + timeLoopFlash;
        if (_time < 0 || listImage.Count == 0 || changeImgValue <= 0) return;
        var index = Math.Min((int)(_time % cycle / changeImgValue), listImage.Count - 1);
        if (index != _shown) Show(index);
        if (!itemScale.Alive() || listImage.Count < 2 || _time < changeImgValue || timeScaling <= 0) return;
        var pop = (_time - changeImgValue) % cycle / timeScaling;
        var share = pop < 1 ? Ease.OutQuad(pop) : 1 - Ease.OutQuad(Math.Min(pop - 1, 1));
        itemScale.Scale = new Vector2(float.Lerp(1, scaleValue, share));
    }

    private void Show(int index)
    {
        _shown = index;
        (mainAnm ??= Node.Need<UiImage>()).Sprite = BuiltIn.Need<Sprite>($"{folder}/{listImage[index]}");
    }
}
