/*
 * Switches one building's constant production off or on from its HUD: the isResting value given at
 * construction picks icon, caption, tooltip and service call together, and a change of state needs
 * a new button.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Island.Ui.Selected;

/// <summary>Pauses and resumes a constant production: only an idle building can be put away or demolished.</summary>
sealed class PauseResumeButton(Entity building, RecipeType recipe, bool isResting)
    : HudButton(isResting ? "play" : "pause", isResting ? "building.resume" : "building.rest")
{
    protected override void OnCreated()
    {
        base.OnCreated();
        Add(new TooltipController(() => new Localizer(isResting ? "building.resume.hint" : "building.rest.hint")));
    }

    /// <summary>
    /// Only resuming needs the recipe; cancelling goes by the building alone.
    /// </summary>
    protected override Task RunAsync() => isResting
        ? Get<IProductionService>().StartProductionAsync(building, recipe, 1)
        : Get<IProductionService>().CancelProductionAsync(building);
}
