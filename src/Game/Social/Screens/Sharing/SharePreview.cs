using Starlume.Engine;

namespace Starlume;

/// <summary>The picture of a share inside another view (template "Boards/SharePreview"). Hiding it ends the share.</summary>
public sealed class SharePreview : Component
{
    public UiImage texture = null!;

    public IResultShareRequest? r { get; private set; }

    public void Show(IResultShareRequest request)
    {
        r = request;
        texture.Sprite = request.texture.Alive() ? new Sprite(request.texture) : null;
    }

    public void ShareFB()
    {
        if (r != null) SocialPost.Instance.FBShare(r);
    }

    public override void OnDisable()
    {
        if (r == null || !World.IsRunning) return;
        texture.Sprite = null;
        SocialPost.Instance.Release(r);
        r = null;
        Garbage.Collect();
    }
}
