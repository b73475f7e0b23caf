using Starlume.Engine;

namespace Starlume;

/// <summary>The checkpoints on the bar, and the show that presents them to players who do not know them yet.</summary>
public sealed partial class StarCrownBar
{
    // The show
    private const float Faded = 50 / 255f;
    private const float DropUnits = 6.25f;

    /// <summary>Bears the flags.</summary>
    public Node checkpointGO = null!;

    /// <summary>One for each end of a loop.</summary>
    public CheckpointUI[] checkpoints = [];
    private TweenSequence? sequence;

    /// <summary>Shows the player's checkpoint and those still to come.</summary>
    /// <param name="star">The player's checkpoint, or 0.</param>
    /// <param name="playReach">It was just reached.</param>
    public void CheckAndInitCheckpoints(int star, bool playReach)
    {
        if (!PlayerDataService.Instance.isTutorialDone || !GamePlaySceneController.IsShowCheckpoint) return;
        var isPresented = GlobalService.Instance.isSkipCheckPointOnboarding;
        if (!game.Alive())
        {
            // The bar is switched off. The start tile still waits for the lesson that follows the bar's show.
            if (isPresented) MessageBus.Annouce(new Message(MessageBusType.SkipCheckPointOnboardingTooltip));
            return;
        }

        checkpointGO.Active = !isPresented;
        for (var i = 0; i < checkpoints.Length; i++)
        {
            var (marker, own) = (checkpoints[i], Checkpoints.EndsOfLoops[i]);
            marker.Node.Active = own >= star && own <= percentSegments.Count;
            if (!marker.Node.Active) continue;
            marker.Node.X = StarPoints[own - 1].Node.X;
            marker.Setup(own == star ? "checkpoint" : "normal");
            if (own == star && playReach) marker.PlayReachEffect();
        }

        if (isPresented) Present();
    }

    /// <summary>The bar comes down to the middle of the board, raises its flags and goes back.</summary>
    private void Present()
    {
        var bar = BackgroundProgress.Node;
        var home = bar.Y;
        var drop = DropUnits * Screen.Height / (2 * game.cam.OrthographicSize);
        var group = view.Node.Need<UiGroup>();
        foreach (var marker in checkpoints) marker.SetScaleInstant(0);
        group.Alpha = Faded;
        sequence?.Kill();
        sequence = new TweenSequence(this);
        sequence.Interval(1)
            .Append(bar.MoveYTo(home - drop, 0.75f))
            .Join(bar.ScaleTo(0.8f, 0.35f))
            .Insert(1.35f, bar.ScaleTo(1, 0.4f))
            .Insert(1.75f, bar.ScaleTo(1.125f, 0.25f))
            .Append(bar.ScaleTo(1, 0.2f))
            .Interval(0.25f)
            .Then(RaiseFlags)
            .Interval(1.5f)
            .Append(bar.ScaleTo(0.75f, 0.075f))
            .Append(bar.MoveYTo(home, 0.5f))
            .Join(bar.ScaleTo(1, 0.5f))
            .Insert(1, Tween.Between(this, Faded, 1, 1.5f, alpha => group.Alpha = alpha))
            .OnDone(static () => MessageBus.Annouce(new Message(MessageBusType.SkipCheckPointOnboardingTooltip)));
    }

    private void RaiseFlags()
    {
        checkpointGO.Active = true;
        foreach (var marker in checkpoints)
        {
            // Also those that are not seen yet: a game from a checkpoint lengthens the bar.
            marker.SetScaleLerp(1, 1);
            if (marker.Node.Active) marker.PlayFlagEffect();
        }
    }

    /// <summary>Whoever leaves the presentation sees how it ends.</summary>
    private void OnPresentationLeft(Message message)
    {
        if (message.data is not true || sequence is not { IsDone: false }) return;
        sequence.Kill(complete: true);
        checkpointGO.Active = true;
        foreach (var marker in checkpoints) marker.SetScaleInstant(1);
    }
}
