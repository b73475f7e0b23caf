/*
 * Tests the QVNSDK facade: repeated sign-in, the access key, the time of the first sign-in and
 * callbacks that throw. Start registers both outcome callbacks before it calls Initialize, so a
 * sign-in leaves "ok" or its error message in _outcomes, on which the tests wait.
 */
namespace Music.QVN.Tests;

public sealed class FacadeTests : IDisposable
{
    private readonly SdkRig _rig = new();
    private readonly List<string> _outcomes = [];

    private QVNSDK Sdk => _rig.Sdk;

    public void Dispose() => _rig.Dispose();

    /// <summary>
    /// Two failures lead to success at the third request. Endless failures stop at 20 requests, or
    /// after 2 when each answer takes over a second and the budget is 3.
    /// </summary>
    [Theory]
    [InlineData(2, 0, 0, 3, "ok")]
    [InlineData(99, 0, 0, 20, "down")]
    [InlineData(99, 1, 3, 2, "down")]
    public void Signing_in_is_repeated_within_its_attempts_and_its_time(int failures, double answerSeconds, int budget, int requests,
        string outcome)
    {
        var failure = SdkRig.Reply(500, """{"error":{"code":5,"message":"down"}}""");
        using var mayAnswer = new SemaphoreSlim(0);
        _rig.Faults["/init"] = async (context, next) =>
        {
            await mayAnswer.WaitAsync();
            // Paths already contains the current request: with two failures, requests 1 and 2 fail
            // and the third goes through.
            await (_rig.Paths.Length <= failures ? failure(context, next) : next(context));
        };
        Sdk.RefreshSetting(new QVNSetting { accessKey = _rig.Key, initTimeout = budget });
        Start();
        while (_outcomes.Count == 0)
        {
            // The answer is held back meanwhile: one second gives 11 frames, so 1.1 seconds pass.
            for (var i = 0; i < answerSeconds * 11; i++) World.Frame(0.1);
            mayAnswer.Release();
            _rig.Until(() => Sdk.CurrentInitState != InitState.Initializing);
            World.Frame(0);
            while (_outcomes.Count == 0 && Sdk.CurrentInitState != InitState.Initializing) World.Frame(0.05);
        }

        Assert.Equal((requests, outcome), (_rig.Paths.Length, Assert.Single(_outcomes)));
    }

    [Fact]
    public void Without_a_key_nothing_is_sent_and_an_asset_without_one_is_ignored()
    {
        Sdk.RefreshSetting(new QVNSetting { initTimeout = 1 });
        // A setting without a key is ignored as a whole, so its timeout of 1 does not arrive.
        Assert.Equal(30, Sdk.InitTimeout);
        Sdk.SetEndpoint(Sdk.Endpoint, "");
        Start();
        _rig.Game.Run(3);
        Assert.Equal(("Invalid access key", 0), (Assert.Single(_outcomes), _rig.Paths.Length));
    }

    [Theory]
    [InlineData("123", true)]
    [InlineData("0", false)]
    [InlineData("soon", false)]
    public void The_time_of_the_first_sign_in_is_kept(string stored, bool stays)
    {
        Prefs.SetString("key_first_initialized_time_stamp", stored);
        Start();
        _rig.Until(() => _outcomes.Count > 0);
        // A stored 123 stays; 0 and unreadable text give way to the present time.
        var first = stays ? 123 : Utils.UnixNow;
        Assert.Equal((first, $"{first}"), (Sdk.FirstInitializedTime, Prefs.GetString("key_first_initialized_time_stamp")));
    }

    [Fact]
    public void A_callback_that_throws_is_called_once_and_the_event_follows()
    {
        _rig.SignIn().Game.Expect("Your Game has an error");
        var response = _rig.Call<ArtistResponse>(done =>
        {
            Sdk.OnResponse_SearchArtist.Add(done);
            Sdk.SearchArtist("", "POPULARITY", 100, 100, "", "", _outcomes.Add, _ => throw new InvalidOperationException());
        });
        // The event delivered the response, and the error callback, which would have filled
        // _outcomes, was not called.
        Assert.Equal((1, 0), (response.Data!.total, _outcomes.Count));
    }

    private void Start()
    {
        Sdk.OnInitializationSuccess.Add(() => _outcomes.Add("ok"));
        Sdk.OnInitializationFailure.Add(_outcomes.Add);
        Sdk.Initialize();
    }
}
