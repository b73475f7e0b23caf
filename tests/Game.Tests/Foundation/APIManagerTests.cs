/*
 * Sends requests through APIManager to a fake web host and gathers what the callbacks report in
 * one list, which is compared in order at the end.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests;

public sealed class APIManagerTests
{
    private sealed class Score : IAPIRequestData
    {
        public string ToJson() => """{"score":7}""";
        public Dictionary<string, string> ToWwwForm() => new() { ["score"] = "7" };
    }

    [Fact]
    public void RequestsGoToTheLastRegisteredAddressAndReportEveryOutcome()
    {
        using var host = new Headless();
        host.Expect("APIManager");
        new FakeWeb().Silent.Add("silent");
        var api = new Node("api").Add<APIManager>();
        var heard = new List<string>();
        // No address is registered yet, so this callback must stay silent: "unregistered" is
        // absent from the expected list.
        api.Request(new Score(), _ => heard.Add("unregistered"));

        Send("", done => api.Request(new Score(), call => done(call?.Text ?? "nothing")));
        Send("echo", done => api.Request(new Score(), call => done(call!.Text), type: APIRequestType.JSON));
        Send("echo", done => api.Request(new Score(), call => done(call!.Text)));
        Send("none", done => api.Request(new Score(), call => done($"{call!.Status}")));
        // The address is registered with PUT, yet the expected answer shows that RequestWWW sends
        // POST.
        Send("echo", done => api.RequestWWW(new Score(), result => done(result.text!)));
        Send("none", done => api.RequestWWW(new Score(), result => done($"{result.type}")));
        // Set only now, so that the short limit ends the silent request quickly without touching
        // the earlier ones.
        APIManager.wwwTimeOutTick = 0.5f;
        Send("silent", done => api.RequestWWW(new Score(), result => done($"{result.type}")));
        Assert.Equal(["nothing", """PUT {"score":7}""", "PUT score=7", "404", "POST score=7", "FAILED", "TIME_OUT"], heard);

        void Send(string path, Action<Action<string>> request)
        {
            // Waiting for one more entry keeps the answers in order and stops the next address
            // from replacing this one too early.
            var before = heard.Count;
            api.AddUrl(nameof(Score), path.Length > 0 ? FakeWeb.Host + path : "", HttpMethod.Put);
            request(heard.Add);
            host.Until(() => heard.Count > before);
        }
    }
}
