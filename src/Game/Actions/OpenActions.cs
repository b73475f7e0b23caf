/*
 * Holds three actions that each open one thing outside the normal flow: the store page, a web
 * address or the membership offer. Each ends within Execute by calling onSuccess or onFail, and
 * success means that the page or popup was opened, not that the player did anything there.
 */
using Starlume.Engine;

namespace Starlume;

public sealed class AOpenStoreData : ActionData;

/// <summary>Opens the game's download page in the browser.</summary>
public sealed class AOpenStore : BaseAction<AOpenStoreData>
{
    public const string STORE_URL = Deployment.StorePage;

    /// <summary>
    /// The browser is tried only if HasPage accepts the address. The param is not read, so an
    /// action without one can still succeed.
    /// </summary>
    protected override void Execute(AOpenStoreData? param, Action onSuccess, Action onFail) =>
        (Deployment.HasPage(STORE_URL) && Device.OpenUrl(STORE_URL) ? onSuccess : onFail)();

    protected override string Description() => "store";
}

public sealed class AOpenUrlData : ActionData
{
    public string? url;
}

/// <summary>Opens an http or https address in the browser; any other address could start a program and is refused.</summary>
public sealed class AOpenURL : BaseAction<AOpenUrlData>
{
    protected override void Execute(AOpenUrlData? param, Action onSuccess, Action onFail)
    {
        if (Device.OpenUrl(param?.url))
        {
            onSuccess();
            return;
        }

        // The query is cut off before logging, so values carried in it stay out of the log.
        if (param != null) EngineLog.Error("[AS] cant open url:" + ActionSystem.Quote(FileUtilities.WithoutQuery(param.url ?? "")));
        onFail();
    }

    protected override string Description() => "web";
}

public sealed class AOpenVipSubData : ActionData
{
    /// <summary>
    /// Comes from the JSON and is what the offer receives, unlike the inherited placement that
    /// SetPlacement sets.
    /// </summary>
    public string? placement;
}

/// <summary>Opens the membership offer.</summary>
public sealed class AOpenVipSub : BaseAction<AOpenVipSubData>
{
    protected override void Execute(AOpenVipSubData? param, Action onSuccess, Action onFail)
    {
        // Kid mode refuses the offer without an error entry; a param that lacks its placement is
        // logged.
        if (param?.placement == null || ABTestManager.Instance.IsInKidMode)
        {
            if (param is { placement: null }) EngineLog.Error("[AS] no placement for the VIP offer");
            onFail();
            return;
        }

        VipSubcriptionCtrl.OpenVipSubPopup(param.placement, "", "diamond", onClose: null, asPopup: false);
        onSuccess();
    }

    protected override string Description() => "vip_sub";
}
