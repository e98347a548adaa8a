using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Ui.Work;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Builders;

/// <summary>
/// All builders are at work. Shows the site that will be done first, and answers whether somebody is free now.
/// </summary>
sealed class ConstructionLimitReachedDialog(ItemId buildSlotItem) : View<bool>
{
    protected override void OnCreated()
    {
        var count = Get<BuildersService>().Count(buildSlotItem);
        var site = Get<BuildersService>().Sites.FirstOrDefault();
        if (!site.Exists)
        {
            Complete(Get<BuildersService>().IsAnyFree(buildSlotItem));
            return;
        }
        var text = count == 1 ? "builders.one" : "builders.all";
        var show = new Button { Label = new Localizer("builders.show"), MinWidth = 300, AlignX = Align.Center };
        show.ActionAsync = () => ShowAsync(site);
        Add(new DialogFrame
        {
            MinWidth = 960, Icon = "builder", Title = new Localizer($"{text}.title", count),
            Children =
            [
                new Localizer($"{text}.text", count) { Margin = new(45, 9) },
                new Panel { Style = Plates.Tray, Padding = new(24, 18), Children = [new WorkView(site)] },
                show,
            ],
        });
    }

    /// <summary>A site may have finished while another dialog covered this one.</summary>
    protected override void OnEnabled()
    {
        Listen<BuildingStateChangeEvent>(_ => CompleteIfFree());
        CompleteIfFree();
    }

    void CompleteIfFree()
    {
        if (Get<BuildersService>().IsAnyFree(buildSlotItem)) Complete(true);
    }

    Task ShowAsync(Entity site)
    {
        Get<IUiStackingService>().ForceClose(UiStackingCategory.Dialog);
        Get<IBuildingSelection>().Select(site);
        return Task.CompletedTask;
    }
}
