/*
 * Previews a result's picture and passes the request to SocialPost when the player shares it. The
 * popup holds the request from OnSet until it is disabled, when RemoveTexture gives it back.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Shows the picture of a result before it is posted, and releases it afterwards.</summary>
public sealed class SharePopUp : SSController
{
    public UiImage texture = null!;

    private IResultShareRequest? _request;

    public override void OnSet(object? data)
    {
        _request = data as IResultShareRequest ?? throw new ArgumentException("The share popup needs a request.", nameof(data));
        texture.Sprite = _request.texture.Alive() ? new Sprite(_request.texture) : null;
    }

    [Bindable]
    public void ShareFB()
    {
        // Shared before closing, because disabling the popup releases the request and clears the
        // field.
        if (_request != null) SocialPost.Instance.FBShare(_request);
        OnClose();
    }

    [Bindable]
    public void ClosePopUpShare() => OnClose();

    public override void OnKeyBack()
    {
        if (IsManagerFree) OnClose();
    }

    public override void OnDisable()
    {
        base.OnDisable();
        RemoveTexture();
    }

    public void RemoveTexture()
    {
        // The cleared field marks the release as done, so a second call does nothing.
        if (_request == null) return;
        // The image lets go of the sprite before its texture is released, so it never draws a
        // released one.
        texture.Sprite = null;
        if (World.IsRunning) SocialPost.Instance.Release(_request);
        _request = null;
    }
}
