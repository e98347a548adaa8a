/*
 * Ends advice givers in two steps. Four systems only set ProductionAdviceGiverDestroyTag: when the
 * second timer has ended, on "back", when the building is selected, or when the player's level is
 * too high. ProductionAdviceGiverDestroySystem then destroys whatever carries the tag, so several
 * reasons can mark the same entity.
 */
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Taps;

namespace Kestrel.Tidewood.Game.Island.Production.Advice;

/// <summary>An advice giver leaves when it has spoken.</summary>
sealed class ProductionAdviceGiverDespawnSystem : ProductionAdviceGiverSystem
{
    /// <summary>
    /// The wait before the first appearance ends with the same TimerFinishedTag. The expand tag
    /// tells the two timers apart, and without it an advice giver would leave before it was ever
    /// shown.
    /// </summary>
    Query Done => AdviceGivers.With<ProductionAdviceGiverExpandSpeechBubbleTag>().With<TimerFinishedTag>();

    protected override void OnCreated() => Require(Done);

    protected override void Update(float delta)
    {
        foreach (var adviceGiver in Done) adviceGiver.Set<ProductionAdviceGiverDestroyTag>();
    }
}

/// <summary>"Back" sends away who was tapped. Dialogs that open meanwhile come first.</summary>
sealed class ProductionAdviceGiverBackSystem : ProductionAdviceGiverSystem, IBackHandler
{
    /// <summary>
    /// Held only while somebody tapped exists, so that "back" isn't caught when there is nobody to
    /// send away.
    /// </summary>
    IDisposable? backKey;

    /// <summary>
    /// The tag is set at the tap, not at the speech, so "back" also works while the camera is still
    /// on its way.
    /// </summary>
    Query Tapped => AdviceGivers.With<IgnoreInteractionTag>();

    public void OnBack()
    {
        foreach (var adviceGiver in Tapped) adviceGiver.Set<ProductionAdviceGiverDestroyTag>();
    }

    protected override void OnCreated() => Require(Tapped);

    protected override void OnStarted() => backKey = Get<IAppNavigationService>().AddHandler(this);

    protected override void OnStopped() => backKey?.Dispose();
}

/// <summary>A player who selects the building needs no hint at it.</summary>
sealed class ProductionAdviceGiverBuildingSelectedSystem : ProductionAdviceGiverSystem
{
    protected override void OnCreated() => Require(AdviceGivers);

    protected override void Update(float delta)
    {
        foreach (var adviceGiver in AdviceGivers)
            if (adviceGiver.Get<ProductionAdviceGiver>().Building.Has<InteractableObjectSelectedTag>())
                adviceGiver.Set<ProductionAdviceGiverDestroyTag>();
    }
}

/// <summary>It stays on afterwards: the next account on this device may be a beginner's.</summary>
sealed class ProductionAdviceGiversLevelLimitReachedSystem : ProductionAdviceGiverSystem
{
    protected override void OnCreated() => Require(AdviceGivers);

    protected override void Update(float delta)
    {
        // The maximum itself is still allowed, as in the spawn timer system. With a maximum of 10,
        // an advice giver stays at level 10 and goes at 11. If the two tests differed, one could
        // be created and removed over and over.
        if (PlayerLevel <= Settings.ProductionAdviceGiverMaximumPlayerLevelRequirement) return;
        foreach (var adviceGiver in AdviceGivers) adviceGiver.Set<ProductionAdviceGiverDestroyTag>();
    }
}

sealed class ProductionAdviceGiverDestroySystem : ProductionAdviceGiverSystem
{
    Query Ending => AdviceGivers.With<ProductionAdviceGiverDestroyTag>();

    protected override void OnCreated() => Require(Ending);

    protected override void Update(float delta)
    {
        foreach (var adviceGiver in Ending) adviceGiver.Destroy();
    }
}
