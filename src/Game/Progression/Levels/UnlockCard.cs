/*
 * Shows one LevelUnlock as a card with a picture, a name and a line of news. Fill looks the
 * building up in the current design data and shows its model, or the item's icon if none is found,
 * emptying the other so that nothing stays from an earlier item.
 */
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.Levels;

/// <summary>Something that a new level brings: a building as it stands on the island, all else as an icon.</summary>
sealed class UnlockCard : ListCell<LevelUnlock>
{
    readonly IconView icon = new(size: 129);
    readonly ModelView model = new();
    readonly Localizer name = new() { MaxLines = 1 }, news = new() { Style = TextStyles.Small, MaxLines = 1 };

    public UnlockCard()
    {
        Width = 234;
        var stage = new CardStage(new UiNode { Children = [icon, model] }) { Height = 192 };
        Children = [new Card { Children = [stage, name, news] }];
    }

    protected override void Fill(LevelUnlock item)
    {
        var building = Get<IBalancingDataService>().Current.Buildings.Find(item.Building);
        model.Model = building?.View ?? "";
        icon.Icon = building is null ? item.Icon : "";
        name.Shows = LocalizerParams.CreateText(item.NameKey);
        // The order matters: a building that isn't new shows its amount even at level 3. A new one
        // at level 3 shows that level, while a new one at level 1 and all without a building use
        // the text for their kind.
        news.Shows = building switch
        {
            not null when !item.IsNew => LocalizerParams.CreateText("unlock.more", item.Amount),
            { BuildingLevel: > 1 } => LocalizerParams.CreateText("unlock.level", building.BuildingLevel),
            _ => LocalizerParams.CreateText($"unlock.{item.Kind}", item.Amount),
        };
    }
}
