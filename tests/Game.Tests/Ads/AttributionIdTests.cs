/*
 * Checks how the attribution tool gathers network ids, from the text of a web page and from a
 * sheet behind a token. The page cases call a static parser directly. The sheet case replaces the
 * web transport, runs the tool's routine to its end and inspects its callback, its data and the
 * log.
 */
using System.Net;
using Starlume.Engine;

namespace Starlume.Game.Tests.Ads;

public sealed class AttributionIdTests
{
    /// <summary>
    /// The first row holds two assignments, and the last one counts. It mixes both accepted shapes,
    /// an object with "ids" and a nested list, skips the number 7 and drops the second "a", which
    /// leaves z, a, m. Broken JSON or a missing assignment gives an empty result instead of an
    /// exception.
    /// </summary>
    [Theory]
    [InlineData("x PLIST_NETWORK_IDS = {\"old\":[[\"o\"]]};\n PLIST_NETWORK_IDS = {\"b\":{\"ids\":[\"z\",\"a\"]},\"a\":[[\"a\",7,\"m\"]]};\n", "z a m")]
    [InlineData("PLIST_NETWORK_IDS = {\"a\":[[\"a\"]]};\n", "")]
    [InlineData("x PLIST_NETWORK_IDS = {\"a\":[[;\n", "")]
    [InlineData("x PLIST_NETWORK_IDS;\n {}", "")]
    public void A_page_gives_each_id_once(string page, string ids) =>
        Assert.Equal(ids, string.Join(' ', Read_SKAdNetwork_Data.GetSKAdNetworkFromString(page)));

    [Theory]
    [InlineData("secret", true)]
    [InlineData("another", false)]
    public void The_sheet_is_read_with_the_token_which_is_never_logged(string accepted, bool isRead)
    {
        using var host = new Headless();
        Device.IsForcedOffline = false;
        // A request with a body is the one for the token, a request without a body reads the
        // sheet. The token handed out is "secret" in both cases, so with "another" accepted the
        // sheet answers Forbidden.
        WebCall.Transport = async (request, cancel) => request.Content is { } form
            ? Reply((await form.ReadAsStringAsync(cancel)).Contains("jwt-bearer"), """{"access_token":"secret"}""")
            : Reply($"{request.Headers.Authorization}" == "Bearer " + accepted, """{"values":[[" a ","b"],["c"]]}""");
        var tool = new Node("Tool").Add<Read_SKAdNetwork_Data>();
        tool.tokenUrl = "https://sheets.example/token";
        tool.sheetUrl = Read_SKAdNetwork_Data.SheetAddress("https://sheets.example", "id");
        if (!isRead) host.Expect("Could not read");
        var hasCalledBack = false;
        var routine = tool.StartRoutine(tool.RequestForAccessToken(() => hasCalledBack = true));
        host.Until(() => routine.IsDone);

        // Cells are trimmed and each is followed by a tab, each row by a line break: three cells,
        // three ids. After a refusal the callback has not run and nothing is stored.
        Assert.Equal((isRead, isRead ? "a\tb\t\nc\t\n" : "", isRead ? 3 : 0), (hasCalledBack, tool.raw_Data, tool.listSkADNetwork.Count));
        Assert.DoesNotContain(host.Log, line => line.Contains("secret"));

        static HttpResponseMessage Reply(bool isAllowed, string body) =>
            new(isAllowed ? HttpStatusCode.OK : HttpStatusCode.Forbidden) { Content = new StringContent(body) };
    }
}
