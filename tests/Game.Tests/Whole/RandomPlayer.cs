using System.Diagnostics;
using System.Numerics;
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;

namespace Starlume.Game.Tests.Whole;

/// <summary>
/// Uses the whole game without sense or aim: taps, drags, keys, words, pauses and restarts, and now and then a song played well.
/// </summary>
internal sealed class RandomPlayer(GameDriver game, int seed)
{
    private static readonly string[] KeyNames =
        ["Escape", "Escape", "Return", "Return", "Space", "Tab", "Up", "Down", "Left", "Right", "PageUp", "PageDown", "Home", "End", "D",
            "F", "J", "K", "Backspace"];

    private readonly Random _random = new(seed);
    private readonly Queue<string> _deeds = [];

    public long Frames { get; private set; }

    /// <summary>The newest deeds and where they led, for the message of a failed test.</summary>
    public string Story =>
        $"{string.Join(Environment.NewLine, _deeds)}{Environment.NewLine}now on {SceneManager.Instance.CurrentScene}, overlay {Overlays.Top}, time scale {Clock.Scale}";

    public void Act()
    {
        switch (_random.Next(100))
        {
            case < 50:
                TapButton();
                break;
            case < 58:
                var place = AnyPlace();
                Tell($"tap {place:0}");
                game.Host.Tap(place);
                break;
            case < 64:
                var (from, to) = (AnyPlace(), AnyPlace());
                Tell($"drag {from:0} to {to:0}");
                game.Host.Drag(from, to, 0.1, fling: _random.Next(2) == 0);
                break;
            case < 68:
                Tell("wheel");
                game.Host.Wheel(AnyPlace(), _random.Next(-9, 10));
                break;
            case < 88:
                var key = KeyNames[_random.Next(KeyNames.Length)];
                Tell($"press {key}");
                game.Host.PressKey(key);
                if (TextInput.IsOn) game.Host.Type(_random.Next(3) == 0 ? "<b>ä😀{0}</b>" : "spring");
                break;
            case < 90:
                Tell("minimise");
                World.SetPaused(true);
                game.Host.Step();
                World.SetPaused(false);
                break;
            case < 95:
                PlayWell();
                break;
            case < 98:
                OpenAnyPopup();
                break;
            default:
                Wait(3);
                break;
        }

        Wait(_random.Next(4) * 0.1);
    }

    /// <summary>Follows what the player sees until the home is free of popups; false if it never is.</summary>
    public bool GoHome()
    {
        var real = Stopwatch.StartNew();
        for (var tries = 0; tries < 300; tries++)
        {
            // Game time runs ahead of what other threads load, on a busy machine far ahead.
            if (Background.IsBusy && real.Elapsed.TotalSeconds < 60) tries--;
            if (World.QuitRequested) game.Restart();
            Wait(0.6);
            if (GameDriver.IsAtHome && !Overlays.Any) return true;
            // The child's profile asks for a name, which has a maximum length.
            if (TextInput.IsOn && _random.Next(2) == 0) game.Host.Type("Ada");
            // Escape also closes a question that it has opened; a button may answer it.
            if (_random.Next(2) == 0) TapButton();
            else game.Host.PressKey(Keys.Back);
        }

        return false;
    }

    private void TapButton()
    {
        var buttons = SceneTree.FindAll<UiButton>().Where(button => IsReachable(button.Node)).ToList();
        if (buttons.Count == 0) return;
        var node = buttons[_random.Next(buttons.Count)].Node;
        Tell($"tap {node.Path}");
        game.Host.Tap(node.ScreenBounds().Center);
    }

    /// <summary>Opens one from the testers' list, since some are hard to reach.</summary>
    private void OpenAnyPopup()
    {
        if (!GameDriver.IsAtHome || Overlays.Any) return;
        var screens = GMScreens.Complete(GMRow.All()).OfType<GMScreen>().ToList();
        var screen = screens[_random.Next(screens.Count)];
        Tell($"open {screen.Id}");
        screen.Run();
    }

    /// <summary>Plays what is on the board for some seconds.</summary>
    private void PlayWell()
    {
        if (!GamePlayCore.IsInstanceValid() || (!GamePlayCore.Instance.isPlaying && !game.TapStartTile())) return;
        Tell("play");
        var core = GamePlayCore.Instance;
        var hands = new ScriptedHands(core);
        for (var frame = _random.Next(3000); frame > 0 && core.Alive() && core.isPlaying; frame--)
        {
            hands.PlayFrame();
            game.Host.Step();
            Frames++;
        }

        foreach (var touch in Touches.All.ToArray()) Touches.End(touch.Id, touch.Position);
        game.Host.Step();
    }

    private void Wait(double seconds)
    {
        var frames = 1 + (int)(seconds / game.Host.FrameSeconds);
        game.Host.Step(frames);
        Frames += frames;
    }

    private void Tell(string deed)
    {
        _deeds.Enqueue(deed);
        if (_deeds.Count > 40) _deeds.Dequeue();
    }

    private static bool IsReachable(Node node)
    {
        var place = node.ScreenBounds().Center;
        return place.X >= 0 && place.Y >= 0 && place.X <= Screen.Width && place.Y <= Screen.Height && Pointer.HitTest(place) is { } hit
            && hit.IsWithin(node);
    }

    private Vector2 AnyPlace() => new(_random.NextSingle() * Screen.Width, _random.NextSingle() * Screen.Height);
}
