/*
 * Fills one card of the level-up reward list with a picture, a name, a line of detail and a badge
 * for what is new. The list calls Fill with an unlock, which chooses between building model and
 * icon and picks the texts, while Explain builds the tooltip from the same item on demand. The
 * nested SnapIn adds a sound to the standard scaling animation.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Progression.Levels;

/// <summary>Something that a level brings: a building as it stands on the island, all else as an icon.</summary>
sealed class LevelUpRewardCellView : ListCell<LevelUpUnlockData>
{
    public const float CardWidth = 204, CardHeight = 243;

    readonly IconView icon = new(size: 102);
    readonly ModelView model = new();
    readonly Localizer name = new() { MaxLines = 1 }, detail = new() { Style = TextStyles.Small, MaxLines = 1 };
    readonly Panel badge = new()
    {
        Style = Plates.Button(Palette.Orange), Height = 42, Padding = new(15, 0, 15, 6), BlocksPointer = false,
        AlignX = Align.End, AlignY = Align.Start, Margin = new(0, -12, -6, 0),
        Children = [new Localizer("unlock.new") { Style = TextStyles.On(Palette.Orange, 22) }],
    };

    public LevelUpRewardCellView()
    {
        Height = CardHeight;
        AppearanceAnimation = SnapIn.Instance;
        var stage = new CardStage(new UiNode { Children = [icon, model] }) { Height = 147 };
        var card = new Card { Padding = 12, Spacing = 3, Children = [stage, name, detail] };
        card.Add(new TooltipController(Explain));
        Children = [card, badge];
    }

    /// <summary>
    /// A cell is filled again for another item when the list scrolls, so each property is set on
    /// both outcomes. The unused one of model and icon is emptied, or the former item's picture
    /// would stay.
    /// </summary>
    protected override void Fill(LevelUpUnlockData item)
    {
        model.Model = item.Building?.View ?? "";
        icon.Icon = item.Building is null ? item.Icon : "";
        name.Shows = item.Ground is { } ground
            ? Get<IPlayerService>().IslandName(ground.Id).Current
            : LocalizerParams.CreateText(item.NameKey, item.RewardAmount);
        // Null unless the item is a skin with a target building. If there is one, its name takes
        // the place of the usual detail, and the number style is dropped because the line is then
        // words.
        var wearer = WearerOf(item.Item);
        detail.Shows = wearer is null ? Detail(item) : LocalizerParams.CreateText("unlock.look", wearer);
        detail.Style = item.IsRewardOrCurrency && wearer is null ? TextStyles.Number : TextStyles.Small;
        badge.Active = item.ShouldShowNewBadge;
    }

    /// <summary>
    /// The first match wins, so a reward or currency shows its amount whatever else is set. A level
    /// 3 building with amount 2 names both numbers, and with amount 0 only the level. At level 1,
    /// amount 4 shows just the amount, and amount 0 falls through to the text for the unlock's
    /// type.
    /// </summary>
    static LocalizerParams Detail(LevelUpUnlockData item) => item switch
    {
        { IsRewardOrCurrency: true } => LocalizerParams.CreateText("bonus.more", item.RewardAmount),
        { Building.BuildingLevel: > 1 and var level } => LocalizerParams.CreateText(
            item.RewardAmount > 0 ? "unlock.both" : "unlock.level", level, item.RewardAmount),
        { Building: not null, RewardAmount: > 0 } => LocalizerParams.CreateText("unlock.more", item.RewardAmount),
        _ => LocalizerParams.CreateText($"unlock.{item.Type}"),
    };

    /// <summary>The building that a new look is for: it waits there, and not in the storage.</summary>
    LocalizerParams? WearerOf(InventoryItemData? item)
    {
        var design = Get<IBalancingDataService>().Current;
        return item is { } reward && design.Items.Find(reward) is SkinType skin
            && TooltipBuildingSkin.TargetOf(skin, design) is { } building
            ? LocalizerParams.CreateText(design.NameKey(building))
            : null;
    }

    /// <summary>
    /// Goes from the most specific to the plainest: a building's tooltip wins over an item's, and
    /// that over the ground's. What has none of them gets its name, with a description only if it
    /// has a key for one.
    /// </summary>
    UiNode? Explain() => Item switch
    {
        { Building: { } building } => new TooltipBuilding(building),
        { Item: { } item } => new ItemTooltip(item),
        { Ground: { } ground } => new TooltipTitled(
            Get<IPlayerService>().IslandName(ground.Id).Current, LocalizerParams.CreateText("unlock.moreLand")),
        _ => new TooltipTitled(
            LocalizerParams.CreateText(Item.NameKey),
            Item.DescriptionKey is { } key ? LocalizerParams.CreateText(key) : null),
    };

    /// <summary>Each card is heard when it comes in, and not when scrolling fills it anew.</summary>
    sealed class SnapIn : AAppearanceAnimation
    {
        public static readonly SnapIn Instance = new();

        /// <summary>
        /// Plays the sound here and leaves the movement to the shared scaling animation. Hide and
        /// Show pass straight on to it, so they are silent.
        /// </summary>
        public override Task PlayAppearanceAnimationAsync(UiNode cell)
        {
            cell.Stage.Tools.Get<IAudioService>().Play("snap");
            return ScaleTweenAppearanceAnimation.Default.PlayAppearanceAnimationAsync(cell);
        }

        public override void Hide(UiNode cell) => ScaleTweenAppearanceAnimation.Default.Hide(cell);

        public override void Show(UiNode cell) => ScaleTweenAppearanceAnimation.Default.Show(cell);
    }
}
