/*
 * Builds the bar for one selected building: its title, its buttons and the content that fits its
 * state. OnEnabled draws it, and draws it again whenever this building enters a state other than
 * None. Show throws the old tree away each time, so nothing kept in the children outlives a
 * change. CreateContent picks the running work, the recipe chooser or a description, while
 * ShowStore and ShowUpgrade set which buttons are active and what they do.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Ui.Recipes;
using Kestrel.Tidewood.Game.Island.Ui.Upgrades;
using Kestrel.Tidewood.Game.Island.Ui.Work;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.Selected;

/// <summary>Everything that can be done with the selected building.</summary>
sealed class BuildingBar(Entity building) : UiNode
{
    DesignData Design => Get<IBalancingDataService>().Current;

    BuildingType Type => building.Get<Building>().Type;

    /// <summary>Until it is unveiled, a better building still counts as what it was.</summary>
    int Level => building.IsIn(BuildingState.Upgrade) ? Type.BuildingLevel - 1 : Type.BuildingLevel;

    protected override void OnEnabled()
    {
        Show();
        Listen<BuildingStateChangeEvent>(change =>
        {
            if (change.Building == building && change.State != BuildingState.None) Show();
        });
    }

    void Show()
    {
        DestroyChildren();
        // During an upgrade Type is already the new one: a type of level 4 is titled with level 3.
        var title = new Localizer("building.title", LocalizerParams.CreateText(Design.NameKey(Type)), Level);
        var layout = Add(new BuildingBarLayout(title, CreateContent()));
        layout.Info.ActionAsync = () => Get<IUiStackingService>().AskAsync(new BuildingInfoDialog(Type));
        (layout.Move.Active, layout.Move.ActionAsync) = (Type.IsMovable, MoveAsync);
        ShowStore(layout.Store, Obstacle.Of(building));
        ShowUpgrade(layout, Upgrade.Of(Design, building, Get<IPlayerFacts>()));
    }

    UiNode CreateContent()
    {
        // Tested first, so a running timer hides the recipes until it is gone.
        if (building.Has<TimerData>()) return new WorkView(building);
        var recipes = RecipeOffer.Of(Design, Type, Get<IPlayerFacts>());
        // Matches only a list whose first offer has no obstacle. An empty list or a locked first
        // offer falls to the description, which is what lets RecipeChooser rely on its first card.
        return recipes is [{ Obstacle: null }, ..]
            ? new RecipeChooser(building, recipes)
            : new Localizer(Design.DescriptionKey(Type)) { MaxWidth = 870, Margin = new(30, 12) };
    }

    void ShowStore(Button store, Obstacle? obstacle)
    {
        (store.Active, store.IsAvailable) = (Type.IsStorable, obstacle is null);
        store.ActionAsync = () => Get<IBuildingService>().StoreBuildingAsync(building);
        // The obstacle is non-null whenever the button is unavailable, the case that Refused
        // answers.
        store.Refused = () => Get<IFloatingTextService>().ShowText(store, obstacle!.Reason);
    }

    void ShowUpgrade(BuildingBarLayout layout, Upgrade upgrade)
    {
        (layout.Upgrade.Active, layout.CanUpgrade.Active) = (upgrade.Next is not null, upgrade.Obstacle is null);
        layout.Upgrade.ActionAsync = UpgradeAsync;
    }

    Task MoveAsync()
    {
        Get<IBuildingPlacement>().BeginMove(building);
        return Task.CompletedTask;
    }

    async Task UpgradeAsync()
    {
        // The building stays selected if the dialog's answer is false.
        if (await Get<IUiStackingService>().AskAsync(new UpgradeDialog(building))) Get<IBuildingSelection>().Deselect();
    }
}
