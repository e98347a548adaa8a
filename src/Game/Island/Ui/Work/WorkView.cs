/*
 * Builds a row with an icon, a title over a time bar, and the ways to end the work early.
 * OnCreated chooses once between production, construction and upgrade; ShowProduction and ShowSite
 * then build their parts through Show and AddSkip. Both of these read TimerData, so the building
 * must have it. Later only the TimeBar moves; a change of state doesn't rebuild the row.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.Work;

/// <summary>What a building is busy with, how long that still takes, and how to end it earlier.</summary>
sealed class WorkView(Entity building) : Row
{
    static readonly TextStyle Title = TextStyles.Heading with { Align = TextAlign.Left };

    protected override void OnCreated()
    {
        (Width, Spacing) = (870, 24);
        // ProductionData goes before any state, and whatever is neither production nor
        // construction is shown as an upgrade.
        if (building.TryGet<ProductionData>(out var production)) ShowProduction(production);
        else if (building.IsIn(BuildingState.Construction)) ShowSite("work.building", SkipTimerType.Construction);
        else ShowSite("work.upgrading", SkipTimerType.Upgrade);
    }

    void ShowSite(string text, SkipTimerType type)
    {
        Show("builder", new Localizer(text));
        AddSkip(type);
    }

    void ShowProduction(ProductionData production)
    {
        var recipe = production.Recipe;
        var name = LocalizerParams.CreateText(recipe.NameKey());
        // A constant production ends here, with neither skip nor cancel, whatever its
        // CanSkipProduction says.
        if (recipe.HasConstantProduction)
        {
            Show(recipe.Icon, new("work.constant", name, LocalizerParams.CreateDurationFixed(recipe.ProductionTime)));
            return;
        }
        Show(recipe.Icon, new("work.making", production.StackSize, name));
        // Guards the cancel button as well as the skip.
        if (!recipe.CanSkipProduction) return;
        AddSkip(SkipTimerType.Production);
        Add(new SignButton(SignShape.Cross, Palette.Red) { AlignY = Align.Center, ActionAsync = CancelAsync });
    }

    /// <summary>
    /// Styles the text here, so callers pass a bare Localizer.
    /// </summary>
    void Show(string icon, Localizer text)
    {
        (text.Style, text.MaxLines) = (Title, 1);
        Add(new IconView(icon, 105));
        Add(new Column
        {
            Grow = 1, Spacing = 9, AlignY = Align.Center, Children = [text, new TimeBar(building.Get<TimerData>())],
        });
    }

    /// <summary>
    /// The type only tells the button what is being skipped; the request is the same for all three
    /// kinds of work.
    /// </summary>
    void AddSkip(SkipTimerType type) => Add(new SkipButton(type, (int)building.Get<TimerData>().EndTimestamp)
    {
        MinWidth = 165, AlignY = Align.Center, ActionAsync = () => Get<IBuildingService>().SkipTimeAsync(building),
    });

    /// <summary>What is done before the player has answered isn't cancelled any more.</summary>
    async Task CancelAsync()
    {
        // The state is checked after the answer, since the production can end while the dialog is
        // open. A "yes" that comes too late sends nothing.
        if (await Get<IUiStackingService>().AskAsync(new ConfirmDialog("work.cancel"))
            && building.IsIn(BuildingState.Production))
            await Get<IProductionService>().CancelProductionAsync(building);
    }
}
