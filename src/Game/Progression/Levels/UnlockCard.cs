using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.Levels;

/// <summary>Something that a new level brings: a building as it stands on the island, all else as an icon.</summary>
sealed class UnlockCard : ListCell<LevelUnlock>
{
    readonly UnlockPicture picture = new();
    readonly Localizer name = new() { MaxLines = 1 }, news = new() { Style = TextStyles.Small, MaxLines = 1 };

    public UnlockCard()
    {
        Width = 228;
        Children =
        [
            new Panel
            {
                Style = Plates.Card, Padding = 15,
                Children =
                [
                    new Column
                    {
                        Spacing = 3,
                        Children = [new Panel { Style = Plates.Stage, Height = 186, Margin = new(0, 0, 0, 9), Children = [picture] }, name, news],
                    },
                ],
            },
        ];
    }

    /// <summary>Jumps out after a while.</summary>
    public void Pop(float delay) => Tween.Scale(this, 1, .35f, Ease.OutBack, from: 0).After(delay);

    protected override void Fill(LevelUnlock item)
    {
        var design = Get<IBalancingDataService>().Current;
        var level = design.Buildings.Find(item.Building)?.BuildingLevel ?? 1;
        picture.Show(item.Icon, design.Buildings.Find(item.Building)?.View ?? "");
        name.Shows = LocalizerParams.CreateText(item.NameKey);
        news.Shows = item switch
        {
            { Kind: LevelUnlockKind.Building, IsNew: false } => LocalizerParams.CreateText("unlock.more", item.Amount),
            { Kind: LevelUnlockKind.Building } when level > 1 => LocalizerParams.CreateText("unlock.level", level),
            _ => LocalizerParams.CreateText($"unlock.{item.Kind}", item.Amount),
        };
    }

    sealed class UnlockPicture : UiNode
    {
        (string Icon, string Model) shown;

        public void Show(string icon, string model)
        {
            shown = (icon, model);
            Margin = model == "" ? 30 : 0;
            Repaint();
        }

        protected override Picture? Look(int width, int height) =>
            shown.Model == "" ? new Photo(Images.IconPath(shown.Icon), width, height) : new Photo(Get<Portraits>().Of(shown.Model), width, height);
    }
}
