using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Grounds;

/// <summary>Sells a piece of land. Answers whether the player has it now.</summary>
sealed class UnlockExpansionDialog(BuildingGroundType ground, int expansion) : View<bool>
{
    protected override void OnCreated()
    {
        var next = Get<IBuildingGroundService>()[ground.Id].Current.NextExpansion;
        var level = next?.Requirements.Max(wanted => wanted.MinPlayerLevel) ?? 1;
        var isReady = next?.Requirements.AreMet(Get<IPlayerFacts>()) ?? false;
        Add(new DialogFrame
        {
            Icon = "island", Title = new Localizer("expansion.title"), MinWidth = 780,
            Children =
            [
                new Localizer(isReady ? "expansion.text" : "expansion.level", level) { MaxWidth = 690, AlignX = Align.Center },
                new Row { Gather = Align.Center, Spacing = 24, Children = [.. (next?.Cost ?? []).Select(cost => new ItemNeed(cost))] },
                new Button
                {
                    Colors = Palette.Green, Label = new Localizer("expansion.buy"), MinWidth = 330, AlignX = Align.Center,
                    IsAvailable = isReady, ActionAsync = BuyAsync,
                },
            ],
        });
    }

    async Task BuyAsync()
    {
        if (await Get<IBuildingGroundService>().UnlockExpansionAsync(ground.Id, expansion)) Complete(true);
    }
}
