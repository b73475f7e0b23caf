/*
 * Plays the cloud backup of player profiles through from sign-in to upload, against local services
 * that outlive a single game. FirstDevice plays and signs in, then closes its game; the test
 * starts another as the second device, signs in to the same account and checks what is merged,
 * asked or refused. Uploads run in the background, so tests wait with Until, SignInFully or
 * AwaitUpload before they compare the profile with the server's copy. Faults and prepared replies
 * take the place of the real answers where a test needs them.
 */
using System.Text;
using Starlume.Engine;

namespace Starlume.Game.Tests.Accounts;

public sealed class CloudSaveTests
{
    /// <summary>
    /// These are properties, so a test that restarts the game or starts a second one reaches the
    /// instance of the moment and not one kept from before. They are of use only while a game runs.
    /// </summary>
    private static PlayerDataService Player => PlayerDataService.Instance;
    private static PlayerDataModel Profile => Player.GetPlayerData();
    private static GlobalService Session => GlobalService.Instance;
    /// <summary>
    /// Only the new popup counts as the question; the older conflict popup has a different name.
    /// </summary>
    private static bool IsAsking => ViewFramework.CurrentPopup == nameof(NewConflictDataPopup);

    [Fact]
    public void A_new_account_is_backed_up_without_the_gift_playlist_and_stays_signed_in()
    {
        using var game = LocalServices.StartGame();
        var name = TestAccounts.NewName();
        var id = TestAccounts.SignIn(game, name);
        Assert.Equal((name, id), (Profile.facebook_name, FacebookManager.Instance.UserID));
        Assert.False(Session.IsOldUserLogin());
        Assert.True(Session.CanGetTimeServer());
        Assert.False(Overlays.Any || SceneManager.Instance.GetIsLoadingShield());
        // Neither the passphrase nor the access token may reach the log.
        Assert.DoesNotContain(game.Host.Log,
            line => line.Contains(TestAccounts.Passphrase) || line.Contains(SocialSdk.CurrentAccessToken!.access_token));

        Prefs.SetString(PlaylistManager.GiftIdKey, "gift");
        Profile.playlists = [new() { Id = "gift" }, new() { Id = "own" }];
        Upload(game, coins: 41);
        // The gift playlist stays on the device: the profile keeps both lists, but the server's
        // copy has only "own".
        Assert.Equal(["own"], TestAccounts.Stored(id).playlists!.Select(playlist => playlist.Id));
        Assert.Equal(2, Profile.playlists.Count);

        // A score of 0, a score for a song with a local id and an ordinary score: only one of the
        // three may cause a request.
        foreach (var (song, score) in new[] { (101, 0), (LocalSong.START_ID, 5), (101, 5) }) Session.UpdateBestScore(song, "", score);
        game.Until(() => !Background.IsBusy);
        Assert.Single(LocalServices.Requests, path => path.EndsWith("SongScoreUpdate"));

        game.Restart();
        Assert.True(Player.IsLoginedFacebook());
        // A second upload after the restart shows that the sign-in not only looks kept but still
        // works.
        Upload(game, coins: 42);
        Assert.Equal(42, TestAccounts.Stored(id).coin);
        IAPManager.Instance.BuySongPack("songpack_popular_pack1");
        // Nothing here asks for an upload, so the purchase has to start its own backup.
        game.Until(() => TestAccounts.Stored(id).songpack_buy.ContainsKey("1"), what: "The backup of the purchase");
    }

    [Fact]
    public void The_last_of_several_quick_uploads_stays()
    {
        using var game = LocalServices.StartGame();
        var id = SignInFully(game);
        // SignInFully has waited for the uploads of the sign-in itself, so they do not count
        // towards the difference below.
        var index = Profile.index_update;
        for (var coins = 1; coins <= 8; coins++)
        {
            Profile.Coin = coins;
            Session.SyncLocalData();
        }

        AwaitUpload(game);
        // Eight calls raise the index by only 2, so they have to be merged; the stored 8 shows
        // that the last value wins over the earlier ones.
        Assert.Equal((8, index + 2), (TestAccounts.Stored(id).coin, Profile.index_update));
    }

    [Fact]
    public void A_second_device_without_other_progress_takes_the_accounts_name_and_picture()
    {
        var chosen = TestAccounts.NewName();
        var (name, id) = FirstDevice(() =>
        {
            Profile.Username = chosen;
            Profile.AvatarId = "avatar_8";
            Profile.AddUnlockAvatar("avatar_8");
        });
        using var game = LocalServices.StartGame();
        // A song result is the only thing this device adds. It can be merged, so no question is
        // expected and the sign-in completes by itself.
        Profile.SetSongData("104", new() { id = 104, star = 2 });
        TestAccounts.Submit(game, name, isNew: false);
        game.Until(() => Session.isReadySync && Profile.facebook_name == chosen);
        game.Until(() => TestAccounts.Stored(id).SongData.ContainsKey("104"), what: "The upload of what this device has added");
        Assert.Equal((chosen, "avatar_8", true), (Profile.username, Profile.avatarId, Profile.unlockedAvatars.ContainsKey("avatar_8")));
        // Another upload from here must not put this device's former picture back into the
        // account.
        Upload(game, coins: 1);
        Assert.Equal("avatar_8", TestAccounts.Stored(id).avatarId);
    }

    /// <summary>
    /// The numbers are the coins expected on this device and on the server. Either answer makes
    /// both sides equal, 500 or 7; closing the question leaves each side as it was and the player
    /// signed out.
    /// </summary>
    [Theory]
    [InlineData("server", 500, 500)]
    [InlineData("local", 7, 7)]
    [InlineData("closed", 7, 500)]
    public void A_second_device_is_offered_the_stored_progress(string answer, int coinsHere, int coinsStored)
    {
        var (name, id) = FirstDevice(() =>
        {
            Profile.Coin = 500;
            Profile.favorite = ["101", "102"];
            Player.SetUnlimitedlife(1);
        });
        using var game = LocalServices.StartGame();
        var ownName = Profile.DeviceSyncName;
        var packs = ConfigManager.Instance.configSongPack!.GetAllPacks();
        var forDiamonds = packs.First(pack => pack.TypeP != TypesPack.CASH).id.ToString();
        var forMoney = packs.First(pack => pack.TypeP == TypesPack.CASH).id.ToString();
        // One pack is sold for money and one is not, so both kinds have to survive the answer.
        Profile.songpack_buy = new() { [forDiamonds] = 1, [forMoney] = 1 };
        Profile.Coin = 7;
        Profile.favorite = ["102", "103"];
        Player.SetRemoveAds(1);
        TestAccounts.Submit(game, name, isNew: false);
        game.Until(() => IsAsking);
        var choice = GameDriver.Find<ConflictChoice>();
        Assert.Equal((500, 7), (choice.server.coin.Value, choice.local.coin.Value));
        // While the question is open, the session must not count as synchronized.
        Assert.False(Session.isReadySync);

        // The case "closed" also taps the device's side, so the game first asks for confirmation
        // of the replacement.
        game.Tap(answer == "server" ? "Cloud/Keep" : "Device/Keep");
        if (answer == "local") game.Tap("Replace");
        // Back is needed twice, once for the confirmation and once for the question itself; the
        // question must still be there after the first.
        for (var i = 0; i < 2 && answer == "closed"; i++)
        {
            Assert.True(IsAsking);
            game.Press(Keys.Back);
        }

        game.Until(() => !IsAsking && !Background.IsBusy);
        game.Run(0.2);
        // Where an answer was given the game is killed, so its outcome must have been saved by
        // then.
        game.Restart(kill: answer != "closed");
        Assert.Equal((coinsHere, coinsStored), (Profile.Coin, TestAccounts.Stored(id).coin));
        Assert.Equal(answer != "closed", Player.IsLoginedFacebook());
        // Bought or granted benefits of both devices add up whichever side is chosen: no ads from
        // here, unlimited life from there. Only closing the question brings nothing over. The
        // device keeps its own name in each case.
        Assert.Equal((1, answer == "closed" ? 0 : 1, ownName), (Profile.remove_ads, Profile.unlimitedLife, Profile.DeviceSyncName));
        Assert.Equal([forDiamonds, forMoney], Profile.songpack_buy.Keys);
        // Favourites are united, not chosen: 101 and 102 with 102 and 103 give three.
        Assert.Equal(answer == "closed" ? ["102", "103"] : ["101", "102", "103"], Profile.favorite.Order());

        // The account's place in the tournament leaves with the account.
        Assert.Equal(answer != "server", Profile.appsflyer_id == AttributionSdk.Id);
        // Signing out gives the device its own id back, also after the server's progress had
        // brought the account's.
        SocialSignIn.Cancel();
        Assert.Equal(AttributionSdk.Id, Profile.appsflyer_id);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_another_device_won_is_added_unasked_but_other_balances_are_a_question_and_not_for_a_child(bool isKid)
    {
        const int ownSong = LocalSong.START_ID;
        var (name, id) = FirstDevice(() =>
        {
            // Records looks up the profile when it is called, so here it writes to the first
            // device's game and further down to the second's.
            Records()["118"] = new() { id = 118, star = 2, score = 900, unlockMethod = (int)UNLOCK_METHOD.ACTION_REWARD_SONG };
            Records()["104"] = new() { id = 104, star = 1 };
            Profile.SetSongData($"{ownSong}", new() { id = ownSong, star = 3 });
            Player.BuySong("107");
            Player.UnLockSongPack(new ItemSongPackData(ItemType.UNLOCK_SONGPACK) { Value = 4, SongList = ["114"] });
            (Profile.level, Profile.exp_next_level) = (3, 20);
            Profile.SyncLocalData.GetRewardClaims().claimedSteps["coin"] = 2;
            (Profile.SyncLocalData.shopData ??= new()).UpdateProgressAd(102);
        });
        using var game = LocalServices.StartGame();
        Profile.SetSongData($"{ownSong}", new() { id = ownSong, score = 5 });
        // Each side is better in one respect, 2 stars there and a score of 1000 here, so a merge
        // that takes one record whole would fail below.
        Records()["118"] = new() { id = 118, star = 1, score = 1000, unlockMethod = (int)UNLOCK_METHOD.REWARD_AD };
        TestAccounts.Submit(game, name, isNew: false);
        game.Until(() => Session.isReadySync);
        Assert.False(IsAsking);
        game.Run(0.1);
        // The upload makes the server's copy comparable; the loop then demands the same merged
        // result of both.
        Upload(game, coins: 1);
        // The pack has gained songs since the other device got it.
        string[] won = ["107", "114", .. ConfigManager.Instance.configSongPack!.GetPackById("4")!.SongIDs];
        foreach (var profile in new[] { Profile, TestAccounts.Stored(id) })
        {
            var songs = (isKid ? profile.song_data_kid : profile.AdultSongData)!;
            // The best of each field is kept: 2 stars from the first device and 1000 points from
            // this one.
            Assert.Equal((2, 1000, 1), (songs["118"].star, songs["118"].score, songs["104"].star));
            Assert.Equal(((int)UNLOCK_METHOD.ACTION_REWARD_SONG, true), (songs["118"].unlockMethod, songs["118"].IsAdReward()));
            // The song with a local id is not merged: the other device's 3 stars do not arrive,
            // and the own score of 5 stays.
            Assert.Equal((0, 5), (profile.AdultSongData[$"{ownSong}"].star, profile.AdultSongData[$"{ownSong}"].score));
            // A pack brings the songs it has now, not just 114, which was listed when the other
            // device got it.
            Assert.Equal(won.Order(), profile.song_buy.Keys.Order());
            Assert.Equal(("4", 3), (profile.songpack_buy.Keys.Single(), profile.level));
            Assert.Equal(2, profile.SyncLocalData.GetRewardClaims().claimedSteps["coin"]);
            Assert.Equal(1, profile.SyncLocalData.shopData!.GetItemProgress(102)?.progressAmount);
        }

        if (isKid)
        {
            Player.SetVipSubcription((int)StorePackage.VIP_subscription_kidmode);
            Prefs.SetInt(KidModeController.PREF_KID_MODE, 1);
        }

        // Changes the stored profile as another device would: a newer index, a foreign device name
        // and 900 coins against the 1 uploaded from here. Different balances cannot be merged, so
        // they lead to a question.
        LocalServices.Server.Store.Execute($"""
            UPDATE profiles SET update_index = update_index + 1, profile = json_set(profile, '$.coin', 900, '$.device_sync_name', 'other', '$.index_update', update_index + 1)
            WHERE id = {id}
            """);
        game.Restart(until: () =>
        {
            // Runs at each check of the condition, so the setting is made as soon as the restarted
            // game has its configuration.
            if (ConfigManager.Instance.configsFrb != null) TestAccounts.BePatient();
            return isKid ? GameDriver.IsAtHome : IsAsking;
        });
        if (isKid)
        {
            game.Until(() => !Background.IsBusy);
            // The extra time gives a late question the chance to appear; without it the next line
            // could pass too early.
            game.Run(2);
            Assert.False(IsAsking);
            // Leaving kid mode must bring up the question that was held back.
            game.Tap("kidSwitch");
            game.Until(() => IsAsking, 60);
        }

        Assert.Equal(900, GameDriver.Find<ConflictChoice>().server.coin.Value);

        Dictionary<string, PlayerSongModel> Records() => isKid ? Profile.song_data_kid ??= [] : Profile.SongData;
    }

    [Fact]
    public void Who_signs_in_where_somebody_else_played_gets_none_of_their_results()
    {
        var (name, _) = FirstDevice(() => Profile.Coin = 500);
        using var game = LocalServices.StartGame();
        // This account is a different one from the first, so what is played next belongs to
        // somebody else when the first signs in.
        SignInFully(game);
        Profile.SetSongData("104", new() { id = 104, star = 3, score = 900 });
        Player.BuySong("107");
        // The progress towards a song reward is counted in the preferences, outside the profile,
        // and has to be cleared with the rest.
        Prefs.SetInt(GameConsts.COUNT_COIN_SONG, 900);
        SocialSignIn.Cancel();
        TestAccounts.Submit(game, name, isNew: false);
        game.Until(() => IsAsking);
        game.Tap("Cloud/Keep");
        game.Until(() => !IsAsking && !Background.IsBusy);
        // Unlike results played without an account, those made under another account are not
        // merged: only the 500 coins of the chosen copy remain.
        Assert.Equal((500, false, false), (Profile.Coin, Profile.SongData.ContainsKey("104"), Player.IsSongPurchased("107")));
        Assert.Equal(0, ProgressionSongReward.Progress);
    }

    [Fact]
    public void Who_keeps_somebody_elses_progress_keeps_their_own_name()
    {
        var (name, _) = FirstDevice(() => Profile.Coin = 500);
        using var game = LocalServices.StartGame();
        SignInFully(game);
        var other = Profile.username;
        SocialSignIn.Cancel();
        TestAccounts.Submit(game, name, isNew: false);
        game.Until(() => IsAsking);
        // The question shows the former player's name beside the local progress, although the
        // account signing in is another.
        Assert.Equal(other, GameDriver.Find<ConflictChoice>().local.userName.Text);
        game.Tap("Device/Keep");
        game.Tap("Replace");
        game.Until(() => !IsAsking && !Background.IsBusy);
        game.Run(0.2);
        // The progress kept is the former player's, but the name must be that of the account now
        // signed in.
        Assert.Equal((name, name), (Profile.username, Profile.facebook_name));
    }

    /// <summary>
    /// The first case fails while the social account is read, the others at the game's own login,
    /// by a broken, a cut or a late reply.
    /// </summary>
    [Theory]
    [InlineData(ServiceFault.Stopped, "social/me")]
    [InlineData(ServiceFault.Garbled, "functions/Login")]
    [InlineData(ServiceFault.CutOff, "functions/Login")]
    [InlineData(ServiceFault.Slow, "functions/Login")]
    public void A_failed_sign_in_costs_nothing_and_can_be_repeated(ServiceFault fault, string path)
    {
        using var game = LocalServices.StartGame();
        Profile.Coin = 7;
        LocalServices.FaultPath = path;
        LocalServices.Fault = fault;
        game.Open(Scenes.LeaderboardPopup);
        game.Tap("PlayerBoard/SignIn");
        var name = TestAccounts.NewName();
        TestAccounts.Submit(game, name, isNew: true);
        // A slow reply counts as a failure only after the timeout, so that is shortened to keep
        // the test quick.
        if (fault == ServiceFault.Slow) ConfigManager.Instance.configsFrb!.globalConfig.timeoutLogin = 0.5f;
        game.Until(() => ViewFramework.CurrentPopup == nameof(MessagePopup));
        // The fault ends before the wait, so work still going on in the background can finish.
        LocalServices.Fault = ServiceFault.None;
        game.Until(() => !Background.IsBusy);
        game.Tap("ok");
        Assert.Equal((7, "", false, false), (Profile.Coin, Profile.facebook_id, FacebookManager.Instance.IsLogin(), Session.isReadySync));
        Assert.True(GameDriver.CanReach("PlayerBoard/SignIn"));

        // The account itself exists despite the failure, so the player now signs in to it and need
        // not create it again.
        TestAccounts.Submit(game, name, isNew: false, "not the passphrase");
        game.Until(() => GameDriver.Find<SignInDialog>().problem.Node.Active);
        Assert.Equal(Localization.Get("account.wrong_passphrase"), GameDriver.TextOf("problem"));
        // The rejected text "not the passphrase" has 18 characters, and the field shows as many
        // dots.
        Assert.Equal(new string('•', 18), GameDriver.Find<SignInDialog>().passphrase.Label.Text);
        TestAccounts.Submit(game, name, isNew: false);
        game.Until(() => Session.isReadySync);
    }

    [Fact]
    public void Replies_change_the_profile_only_as_their_code_says()
    {
        using var game = LocalServices.StartGame();
        var id = SignInFully(game);
        Profile.Coin = 7;
        Profile.gacha_key = 3;
        var index = Profile.index_update;
        // Not JSON, no result, no data, an empty profile, a code of 0 and a coin of the wrong
        // type: none of them may touch the coins or the index.
        string[] rubbish = ["<html>", "{}", Reply(1, "null"), Reply(100, "{}"), Reply(0, """{"coin":1}"""), Reply(1, """{"coin":[]}""")];
        foreach (var reply in rubbish) Answer(reply, Session.UploadDataToParse);
        Assert.Equal((7, index), (Profile.Coin, Profile.index_update));

        var reset =
            Reply(100, $$"""{"facebook_id":"{{id}}","device_id":"d","level":0,"ruby":-5,"coin":9,"gacha_key":1,"favorite":["101"]}""");
        Answer(reset, Session.UploadDataToParse);
        // Code 100 replaces the profile, but values are brought into range: level 0 becomes 1 and
        // ruby -5 becomes 0. During an upload the 3 keys of this device stay.
        Assert.Equal((1, 0, 9, 3), (Profile.level, Profile.ruby, Profile.coin, Profile.gacha_key));
        Answer(reset, () => Session.ProcessLoginAsFacebookUser(null, needTimeout: true));
        // The same reply to a login goes further: it also brings the keys and the device's id.
        Assert.Equal((1, "d"), (Profile.gacha_key, SystemHelper.deviceUniqueID));
        Assert.Equal(["song-101"], PlaylistManager.Instance.GetFavorites()!.SongIds);

        // Other copies that need no question: equal balances, this device's unconfirmed upload, another account's.
        foreach (var (copy, indexAfter) in new[]
        {
            ($$"""{"facebook_id":"{{id}}","device_id":"d","coin":9,"index_update":20}""", 20),
            ($$"""{"facebook_id":"{{id}}","device_id":"d","index_update":21,"device_sync_name":"{{Profile.device_sync_name}}"}""", 21),
            ("""{"facebook_id":"other","device_id":"d","index_update":30}""", 21),
        })
        {
            var isDone = false;
            Answer(Reply(2, copy), () => Session.ProcessLoginAsFacebookUser(answer => isDone = answer, needTimeout: true));
            // The index tells which copies were accepted: 20 with equal coins, then 21 under this
            // device's own name. The third belongs to another account, so its 30 is ignored and 21
            // remains. The coins stay at 9 throughout, even where the copy has none.
            Assert.Equal((true, false, 9, indexAfter), (isDone, IsAsking, Profile.coin, Profile.index_update));
        }

        List<bool> times = [];
        foreach (var reply in new[] { Reply(1, "null"), """{"result":{"result_code":1,"server_time":1900000000000}}""" })
            Answer(reply, () => Session.SyncTimeServerProcess(times.Add));
        // The first reply carries the largest long as its time and is refused; the second has a
        // usable one.
        Assert.Equal([false, true], times);

        // The login that a start repeats is answered when the player has signed in to another account.
        LocalServices.Override = path =>
        {
            if (!path.EndsWith("functions/Login")) return null;
            // The account changes between the request and its reply, so the reply with index 40
            // belongs to an account no longer signed in and must be dropped.
            Profile.facebook_id = "other";
            return Encoding.UTF8.GetBytes(Reply(1, $$"""{"facebook_id":"{{id}}","device_id":"d","index_update":40}"""));
        };
        SocialSignIn.Resume();
        game.Until(() => Profile.facebook_id == "other" && !Background.IsBusy);
        game.Host.Step(3);
        Assert.Equal(21, Profile.index_update);

        void Answer(string reply, Action call)
        {
            // Every path gets this reply, and it stays in force until the next Answer or another
            // override replaces it.
            LocalServices.Override = _ => Encoding.UTF8.GetBytes(reply);
            call();
            game.Until(() => !Background.IsBusy);
            // A few more frames after the background work, so that the game has dealt with the
            // reply before the test looks.
            game.Host.Step(3);
        }

        // With three dollar signs only triple braces insert a value, so the JSON's own braces stay
        // as they are. The data goes in unquoted and has to be JSON itself: Reply(1, "null") ends
        // in "data":null}}.
        static string Reply(int code, string data) =>
            $$$"""{"code":0,"result":{"result_code":{{{code}}},"server_time":{{{long.MaxValue}}},"data":{{{data}}}}}""";
    }

    private static (string Name, string Id) FirstDevice(Action play)
    {
        using var game = LocalServices.StartGame();
        // The progress is made before the sign-in and so goes up with the new account. The game
        // closes on return; what the next one can learn of it comes from the server.
        play();
        var name = TestAccounts.NewName();
        return (name, TestAccounts.SignIn(game, name));
    }

    /// <summary>The account's name reaches the profile, and with it the backup, a moment after the cloud login.</summary>
    private static string SignInFully(GameDriver game)
    {
        var id = TestAccounts.SignIn(game);
        game.Until(() => Profile.username == Profile.facebook_name);
        // Ends with game and server in agreement, so later changes of the index come from the test
        // alone.
        AwaitUpload(game);
        return id;
    }

    /// <summary>Waits until the server has the profile as it is now, and the game knows it.</summary>
    private static void AwaitUpload(GameDriver game) => game.Until(() => TestAccounts.Stored(Profile.facebook_id) is var copy
        && (copy.index_update, copy.coin, copy.username) == (Profile.index_update, Profile.coin, Profile.username), what: "The upload");

    private static void Upload(GameDriver game, int coins)
    {
        TestAccounts.BePatient();
        // AwaitUpload compares only index, coins and name, so pass an amount that differs from the
        // present one; otherwise the old copy could already satisfy it.
        Profile.Coin = coins;
        Session.SyncLocalData();
        AwaitUpload(game);
    }
}
