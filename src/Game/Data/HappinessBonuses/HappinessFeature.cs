/*
 * Adds a happiness button to the top right of the HUD, on condition that the Visiting flag isn't
 * set, and offers the dialog as a scene. The button is created with the first ground's happiness
 * item; once enabled, it watches the viewed ground, and Follow switches to that island's item. Its
 * action opens the dialog.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Data.HappinessBonuses;

/// <summary>Tells the player what happiness does.</summary>
sealed class HappinessFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        // The first ground only supplies a starting item, but there must be one, or creating the
        // button fails.
        game.Hud(HudPlace.TopRight, 10, () => new HappinessHudButton(game.Options.Design.BuildingGrounds[0].Happiness),
            () => new TidewoodFlagCondition(game.Stage, FlagEquality.NotSet, TidewoodFlag.Visiting));
        game.Scene("happiness", () => new HappinessDialog());
    }
}

/// <summary>The happiness of the own island that was last in view. It opens the dialog.</summary>
sealed class HappinessHudButton : PressArea
{
    readonly InventoryValueBasedDisplay display;
    readonly PlayAudioOnInventoryValueChanged moodSound;

    public HappinessHudButton(InventoryItemData first)
    {
        Children = [display = new(first, HappinessBonusesItemData.Icons)];
        // Uses the same item and icon steps as the display, so that sound and face go by the same
        // thresholds.
        moodSound = Add(new PlayAudioOnInventoryValueChanged(first, HappinessBonusesItemData.Icons));
        Add(new UiElementRegisterer(UiElementType.HappinessButton));
        Add(new UiElementRegisterer(UiElementType.TropicalHappinessButton));
        Add(new UiElementRegisterer(UiElementType.AsianHappinessButton));
        ActionAsync = () => Get<IUiStackingService>().AskAsync(new HappinessDialog { EntryPoint = "Hud" });
    }

    protected override void OnEnabled() => Watch(Get<IBuildingGroundService>().ViewedGround, Follow);

    void Follow(Id<BuildingGroundType> viewed)
    {
        var island = Get<IBalancingDataService>().Current.BuildingGrounds[viewed];
        // Display and sound have to switch together, or one would still react to the island viewed
        // before.
        display.UpdateDisplayedResource(island.Happiness);
        moodSound.Follow(island.Happiness);
    }
}
