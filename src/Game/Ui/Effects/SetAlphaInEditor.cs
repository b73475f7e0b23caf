using Starlume.Engine;

namespace Starlume;

/// <summary>Sets the opacity of all images and labels on its node and its active descendants.</summary>
public sealed class SetAlphaInEditor : Component
{
    [Bindable]
    public void Show() => SetAlpha(1);

    [Bindable]
    public void Hide() => SetAlpha(0);

    public void SetAlpha(float alpha)
    {
        foreach (var graphic in Node.AllInChildren<UiGraphic>())
            if (graphic is UiImage or UiLettering) graphic.SetAlpha(alpha);
    }
}
