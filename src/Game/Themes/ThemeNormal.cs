using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The common theme: its air fills with particles as stars and crowns are earned. Songs with moods change the background instead.
/// </summary>
public class ThemeNormal : ThemeController
{
    // Clips of an animated background, one for each phase
    public const string TRIGGER_NORMAL = "Reset";
    public const string TRIGGER_FIRST_STAR = "FirstStar";
    public const string TRIGGER_FIRST_CROWN = "FirstCrown";
    public const string TRIGGER_SECOND_CROWN = "SecondCrown";

    public Particles? particleBubble;
    public Particles? particleStarDust;
    public Particles? particleSnow;
    public Particles? particleStarFly;
    public Particles? particleWinter;

    /// <summary>Its second state is the background for players of the background test.</summary>
    public UiStates? stateBg;

    protected bool isInfever { get; private set; }

    private static bool HasMoods => GlobalService.Instance.IsMoodChangeAvailable;

    public override void OnEnable()
    {
        base.OnEnable();
        if (particleWinter.Alive()) particleWinter.Node.Active = ConfigManager.Instance.configsFrb.showXmasSnow2;
        stateBg.IfAlive()?.Set(AbtestController.Instance.GetOptionAb(ABName.AB_BG_ACTION_PHASE) >= 0 ? 1 : 0, animated: false);
    }

    protected override void OnChangeActionPhase(Message message)
    {
        if (message.data is not int earned || HasMoods) return;
        if (AbtestController.Instance.GetOptionAb(ABName.AB_COSMETIC_SHOP) >= 0 || PartyListener.IsActionPhaseFeatureActive)
        {
            // Such themes change their background with each star.
            if (earned is >= 1 and <= 3) MessageBus.Annouce(new Message(MessageBusType.MoodChange, earned + 1));
            return;
        }

        switch (earned)
        {
            case 1:
                Show(particleBubble);
                if (ConfigManager.Instance.configs.usesnowingame) Show(particleWinter);
                break;
            case 2 or 5:
                Show(particleSnow);
                break;
            case 4:
                Hide(particleSnow);
                Show(particleStarFly);
                break;
        }
    }

    /// <summary>The air is still during fever.</summary>
    protected override void OnFeverModeColor(Message message)
    {
        base.OnFeverModeColor(message);
        if (message.data is not Color color) return;
        isInfever = color != Color.White;
        if (shouldSwitchLine || HasMoods) return;
        foreach (var particles in new[] { particleBubble, particleStarDust, particleSnow, particleStarFly, particleWinter })
        {
            if (particles is not { Node.ActiveInHierarchy: true }) continue;
            if (isInfever) particles.Stop();
            else particles.Play();
        }
    }

    private void Show(Particles? particles)
    {
        if (!particles.Alive()) return;
        particles.Node.Active = true;
        if (isInfever && !shouldSwitchLine) particles.Stop();
        else particles.Play();
    }

    private static void Hide(Particles? particles)
    {
        if (particles.Alive()) particles.Node.Active = false;
    }
}
