/*
 * Three systems act on the entity that carries DailyQuestEntityTag. One turns a tap into the intro
 * conversation and then the quest dialog, one makes the entity ignore taps during fishing, and one
 * chooses its view by whether the carrier has been spawned as a resident. They share no fields and
 * meet in the entity's components.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Quests.Daily;

/// <summary>On whoever hands out the daily quests on the island.</summary>
public readonly record struct DailyQuestEntityTag;

sealed class DailyQuestEntityTapSystem : GameSystem
{
    const TidewoodFlag Busy =
        TidewoodFlag.PlacementMode | TidewoodFlag.EditMode | TidewoodFlag.BuildingSelectedMode | TidewoodFlag.Visiting;

    /// <summary>
    /// Spans the whole awaited sequence, as Update goes on running while the conversation and the
    /// dialog are open.
    /// </summary>
    bool isTapInProgress;

    protected override void OnCreated() => Require(World.With<DailyQuestEntityTag>().With<InteractableInput>());

    protected override void Update(float delta)
    {
        if (!isTapInProgress && !Get<ITidewoodGlobalsService>().IsAnySet(Busy)) Guard.InBackground(HandleTapAsync);
    }

    async Task HandleTapAsync()
    {
        // Set before the first await and cleared in the finally block, so a conversation or dialog
        // that throws doesn't leave the entity deaf to taps.
        isTapInProgress = true;
        try
        {
            var quests = Get<IQuestService>().DailyQuests;
            await quests.ShowDailyQuestIntroConversationIfNeededAsync();
            await quests.OpenDailyQuestDialogAsync();
        }
        finally
        {
            isTapInProgress = false;
        }
    }
}

/// <summary>While the player fishes, taps pass through.</summary>
sealed class HandleDailyQuestEntityInteractableSystem : GameSystem
{
    protected override void OnCreated()
    {
        Require<DailyQuestEntityTag>();
        Require(World.With<TidewoodFlagFishingTag>().Or<TidewoodFlagCastingTag>().Or<TidewoodFlagReelingTag>());
    }

    protected override void OnStarted() => World.With<DailyQuestEntityTag>().First?.Set<IgnoreInteractionTag>();

    /// <summary>
    /// The tagged entity may be gone by the time the system stops, hence the null check.
    /// </summary>
    protected override void OnStopped() =>
        World.Everything.With<DailyQuestEntityTag>().First?.Remove<IgnoreInteractionTag>();
}

/// <summary>While the post carrier stands elsewhere as a resident, the post box hands out the quests alone.</summary>
sealed class DailyQuestCarrierSystem : GameSystem
{
    Query Places => World.With<DailyQuestEntityTag>();
    Query Npcs => World.With<Npc>().With<NpcSpawnedWorldCharacter>();

    protected override void OnCreated() => Require(Places);

    protected override void Update(float delta)
    {
        if (Npcs.HasChanged<NpcSpawnedWorldCharacter>() || Places.HasChanged<DailyQuestEntityTag>()) ChooseView();
    }

    void ChooseView()
    {
        var design = Get<IBalancingDataService>().Current;
        // A carrier without a spawned world entity doesn't count as away, so it stays beside the
        // box until its other self really stands on the island.
        var isAway = Npcs.Any(npc => design.Npcs[npc.Get<Npc>().Id].Character == DailyQuestView.Carrier
            && npc.Get<NpcSpawnedWorldCharacter>().SpawnedWorldEntity is not null);
        var view = new ViewAssetReference(isAway ? DailyQuestView.PostBox : DailyQuestView.WithCarrier);
        // A change of some other resident leads here too. Comparing first keeps a view that is
        // already right from being set again.
        foreach (var place in Places)
            if (place.Get<ViewAssetReference>() != view) place.Set(view);
    }
}
