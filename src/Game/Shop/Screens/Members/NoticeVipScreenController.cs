using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>One line of the list of a member's benefits.</summary>
public sealed class NoticeVipScreenItem : Component
{
    public UiText noticeTxt = null!;

    public void UpdateUI(string text) => noticeTxt.Text = text;
}

/// <summary>Lists the benefits that the configuration names, in place of a general text.</summary>
public sealed class NoticeVipScreenController : Component
{
    public const int defaultNotice = 3;

    public NoticeVipScreenItem? itemClone;
    public List<Node> listDefault = [];
    public Node listNoticeRect = null!;

    /// <summary>How far the list moves down for each row beyond <see cref="defaultNotice"/>.</summary>
    public float heightIAP = 25;

    public List<NoticeVipScreenItem> listNotice { get; } = [];

    /// <param name="forceShow">Also for a player without a plan.</param>
    public void Refresh(bool forceShow)
    {
        if (!itemClone.Alive() || listDefault.Count == 0 || !Node.ActiveInHierarchy) return;
        if (forceShow) heightIAP = 33;
        else if (!PlayerDataService.Instance.IsVipSubcriptionPurchase) return;
        foreach (var node in listDefault) node.Active = false;
        if (listNotice.Count > 0) return;
        foreach (var key in ConfigManager.Instance.configsFrb.defaultConfig.listNoticeVipScreen)
        {
            var row = itemClone.Node.Copy(Node).Need<NoticeVipScreenItem>();
            row.UpdateUI(Localization.Get(key));
            row.Node.Active = true;
            listNotice.Add(row);
        }

        listNoticeRect.MakeRect().AnchoredPosition -= new Vector2(0, heightIAP * Math.Max(0, listNotice.Count - defaultNotice));
    }
}
