/*
 * Shows a floating text where a resident was tapped, but only while the fishing flag exists.
 */
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Quests.Givers;

/// <summary>Who calls a resident from the boat learns why nobody answers.</summary>
sealed class NpcOutOfEarshotSystem : GameSystem
{
    Query Called => World.With<InteractableInput>().With<NpcActiveOccupation>();

    protected override void OnCreated()
    {
        Require(Called);
        Require<TidewoodFlagFishingTag>();
    }

    /// <summary>
    /// First can be unwrapped because Require(Called) holds the update back while nobody is tapped;
    /// of several tapped residents, one gets the text.
    /// </summary>
    protected override void Update(float delta) => Get<IFloatingTextService>().ShowText(
        Called.First!.Value.Get<InteractableInput>().Point, LocalizerParams.CreateText("casting.outOfEarshot"));
}
