using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Demolition;

/// <summary>The building as a picture; beside it what goes, what comes back, and whom the island must spare.</summary>
sealed class DemolitionLayout : DialogFrame
{
    static readonly TextStyle Reward = TextStyles.Number with { Color = Palette.Green.Bottom.Shaded(.8f) };

    public DemolitionLayout(
        DesignData design, BuildingType building, IEnumerable<ItemAmount> effects,
        IReadOnlyList<ItemAmount> requirements)
    {
        Width = 1140;
        Icon = "pick";
        Title = new Localizer(design.NameKey(building));
        UiNode[] cells =
        [
            .. effects.Select(effect => Cell(-effect, TextStyles.Number)),
            .. building.DemolitionStates.Rewards.Where(reward => reward.Amount != 0)
                .Select(reward => Cell(reward, Reward)),
        ];
        var facts = new Column { Grow = 1, Spacing = 12 };
        facts.Add(new Localizer(cells is [] ? "demolish.nothing" : "demolish.text") { Grow = 1 });
        if (cells is not []) facts.Add(Tray(cells));
        if (requirements is not [])
        {
            var label = new Localizer("demolish.requirement") { Style = TextStyles.Soft, Grow = 1 };
            facts.Add(Tray([label, .. requirements.Select(people => new ItemRequirementDisplay(people, 72))]));
        }
        var picture = new CardStage(Model)
        {
            Width = 390, Height = 330, Children = [new Badge(new Localizer("building.level", building.BuildingLevel))],
        };
        Children = [new Row { Spacing = 30, Children = [picture, facts] }, Demolish];
    }

    public BuildingModelLoader Model { get; } = new();

    public Button Demolish { get; } = new()
    {
        Colors = Palette.Red, Label = new Localizer("building.demolish"), MinWidth = 330, AlignX = Align.Center,
    };

    static Panel Tray(UiNode[] content) => new()
    {
        Style = Plates.Tray, Padding = new(24, 9), MinHeight = 105,
        Children = [new Row { Gather = Align.Center, Spacing = 36, Children = content }],
    };

    static Row Cell(ItemAmount change, TextStyle style) => new()
    {
        Spacing = 9, Align = Align.Center,
        Children =
        [
            new ItemIcon(change.Item, 66),
            new Localizer(change.Amount < 0 ? "bonus.less" : "bonus.more", Math.Abs(change.Amount)) { Style = style },
        ],
    };
}
