/*
 * Counts the interstitial events of AdsV2 and prints them as rates. Setting IsShown to true builds
 * the readout from its template if none is alive; otherwise the setter only switches its node.
 * OnEnable and OnDisable attach and detach Count, which updates the counters and calls Redraw.
 * Hiding does not reset the counters, so a later showing goes on from the old figures.
 */
using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>A readout for testers: how many of the interstitials that were asked for were shown, in all and by network.</summary>
public sealed class AdsV2_FillRate : Component
{
    private const int Depth = 121;
    private static AdsV2_FillRate? _readout;

    public UiText? fillRateUI;

    /// <summary>The readout lies in a corner of the window. It counts only while it is shown.</summary>
    public static bool IsShown
    {
        get => _readout.Alive() && _readout.Node.Active;
        set
        {
            if (value && !_readout.Alive())
            {
                var canvas = UiCanvas.Create(nameof(AdsV2_FillRate));
                canvas.Node.Keep();
                canvas.Depth = Depth;
                _readout = Template.Find("Ads/FillRate").Build<AdsV2_FillRate>(canvas.Node);
            }

            if (_readout.Alive()) _readout.Node.Active = value;
        }
    }

    public int showCount { get; private set; }
    public int successCount { get; private set; }
    public Dictionary<string, int> successMap { get; } = [];

    public override void OnEnable()
    {
        AdsV2.eventHook += Count;
        Redraw();
    }

    public override void OnDisable() => AdsV2.eventHook -= Count;

    private void Count(AdsEvent ad)
    {
        if (ad.type is not (AdsEventType.INTER_SHOW_CALLED or AdsEventType.INTER_SHOW_SUCCESS)) return;
        if (ad.type == AdsEventType.INTER_SHOW_CALLED)
        {
            showCount++;
        }
        else
        {
            // A success without a network id is counted under an empty name, since a dictionary
            // key can't be null.
            var network = ad.adsNetworkId ?? "";
            successMap[network] = successMap.GetValueOrDefault(network) + 1;
            successCount++;
        }

        Redraw();
    }

    private void Redraw()
    {
        // Rate divides by showCount, so until a first call is counted the text stays as it is.
        if (!fillRateUI.Alive() || showCount < 1) return;
        fillRateUI.Text = $"FillRate: {successCount}/{showCount} : {Rate(successCount)}%\n"
            + string.Concat(successMap.Select(network => $"{network.Key} {network.Value} : {Rate(network.Value)}%\n"));
    }

    /// <summary>
    /// Percent of the show calls, to two decimals: 1 of 3 gives 3333.33, rounded to 3333, then
    /// 33.33.
    /// </summary>
    private string Rate(int count) => (Math.Round(count * 10_000.0 / showCount) / 100).ToString(CultureInfo.InvariantCulture);
}
