using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.Island.Buildings;

public static class BuildingDialogSetup
{
    /// <summary>Lets content name a dialog that a tap on a building opens instead of selecting it.</summary>
    public static void BuildingDialog(this GameSetup game, string name, Func<Entity, Task> openAsync) =>
        game.Add(new BuildingDialog(name, openAsync));
}

sealed record BuildingDialog(string Name, Func<Entity, Task> OpenAsync);

/// <summary>Gives a building the components that follow from the design data of its level.</summary>
sealed class BuildingTraits(IEnumerable<BuildingDialog> dialogs) : GameService
{
    public bool IsEventBuilding(BuildingType type) =>
        Design.Events.Find(type.RelatedEvent)?.EventBuildingGroups.Contains(type.BuildingGroupId) == true;

    public void Apply(Entity building)
    {
        var type = building.Get<Building>().Type;
        var group = Design.BuildingGroups[type.BuildingGroupId];
        if (type.IsGuildBuilding) building.Set<GuildBuildingTag>();
        if (group.IsMarket) building.Set<MarketTag>();
        if (IsEventBuilding(type)) building.Set<EventBuildingTag>();
        if (type.RelatedEvent is { } related && group.HidePlacedBuildingIfRelatedEventIsNotActive
            && Design.Levels.IsOutskirt(group.Id))
            building.Set(new DisabledWhenEventIsNotRunning(related));
        if (building.Has<PlayerOwnedTag>()) SetDialog(building, type);
    }

    public void SetFocus(Entity building, BuildingState state)
    {
        var type = building.Get<Building>().Type;
        var settings = Get<IBuildingService>().GetBuildingStateFocusSettings(type.BuildingGroupId);
        var isProducer = type.IsProductionBuilding(Design, Get<IEventService>());
        building.Set(new FocusSettings(settings.GetFocusOffset(state, isProducer)));
    }

    void SetDialog(Entity building, BuildingType type)
    {
        var dialog = dialogs.FirstOrDefault(dialog => dialog.Name == type.ViewToOpenOnTap);
        if (dialog is null)
        {
            if (type.ViewToOpenOnTap != "")
                Log.Error<BuildingTraits>($"No feature has a dialog {type.ViewToOpenOnTap}.");
            building.Remove<OpenViewOnTap>();
        }
        // The same component stays, because it knows whether its dialog is open.
        else if (!building.TryGet<OpenViewOnTap>(out var known) || known.OpenAsync != dialog.OpenAsync
            || known.During != StatesWhenOpenView(type))
            building.Set(new OpenViewOnTap(dialog.OpenAsync) { During = StatesWhenOpenView(type) });
    }

    static BuildingState StatesWhenOpenView(BuildingType type)
    {
        if (Enum.TryParse<BuildingState>(type.BuildingStatesWhenOpenView, ignoreCase: true, out var states))
            return states;
        Log.Error<BuildingTraits>($"There are no building states \"{type.BuildingStatesWhenOpenView}\".");
        return BuildingState.Idle;
    }
}
