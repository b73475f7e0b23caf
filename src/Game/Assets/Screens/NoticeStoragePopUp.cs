/*
 * Logs one event when the popup is shown and another when OK is tapped, which also closes it.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Tells that the device is full.</summary>
public sealed class NoticeStoragePopUp : SSController
{
    public override void OnEnable()
    {
        base.OnEnable();
        AnalyticsHelper.LogNormalAnalytic("Popup_outofmemory_show");
    }

    [Bindable]
    public void OKTap()
    {
        Back();
        AnalyticsHelper.LogNormalAnalytic("Popup_outofmemory_OK");
    }

    /// <summary>
    /// Closes without the OK event, and only while IsManagerFree holds.
    /// </summary>
    public override void OnKeyBack()
    {
        if (IsManagerFree) Back();
    }

    public void Back() => OnClose();
}
