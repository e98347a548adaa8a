/*
 * Works out whether a building's next level is allowed and shows what it needs apart from
 * currencies. ShowRequirements must run first: it checks the player, sets the properties and adds
 * the displays. UpgradeDialog then reads Active to lay out the row, and UpgradeDialogButtons reads
 * the other properties to find the reason for a disabled button. The displays and the text are
 * made once and don't follow later changes.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Island.Ui.Upgrades;

/// <summary>What an upgrade needs besides its price: goods, more people, and a line for a missing level.</summary>
sealed class UpgradeRequirements(DesignData design, IPlayerFacts player, InventoryTypes payer) : Column
{
    static readonly TextStyle Missing = TextStyles.Body with { Color = Palette.Lacking };

    /// <summary>
    /// Keeps its default value if there is no next level, so readers should check for that first,
    /// as UpgradeDialogButtons does.
    /// </summary>
    public RequirementResult Result { get; private set; }

    /// <summary>Requirements and population; costs can still be bought.</summary>
    public bool AreMet { get; private set; }

    public bool IsOverMaxPlayerLevel { get; private set; }

    /// <param name="next">The next level's construction; null at the highest level, where nothing can be met.</param>
    /// <param name="current">The current level's finished state.</param>
    public void ShowRequirements(BuildingPhase? next, BuildingPhase current)
    {
        Spacing = 12;
        Gather = Align.Center;
        // Without a next level the column stays inactive and AreMet stays false.
        Active = false;
        if (next is null) return;
        Result = next.Requirements?.Check(player) ?? default;
        // Takes the number of player levels as the highest one: with 50 of them, a minimum of 51
        // is over and 50 is not. Without a minimum the comparison with null is false.
        IsOverMaxPlayerLevel = next.Requirements?.MinPlayerLevel > design.PlayerLevels.Count;
        // Only the increase counts: workers going from -5 to -8 need 3 more people, and a kind of
        // worker that is new needs its full number. The list is kept because both the check and
        // the displays use it.
        var population = ExtraPopulation(next.Effects, current.Effects).ToList();
        AreMet = Result.AreAllRequirementsMet && population.MissingFrom(player).Count == 0;

        // Goods are counted in the inventory that pays, which may be the guild's. Currencies are
        // left out here because the upgrade button shows them as its price.
        UiNode[] displays =
        [
            .. from cost in next.Costs
               where cost.Item.Group != InventoryGroupType.Currencies
               select new ItemRequirementDisplay(cost) { InventoryType = payer },
            .. population.Select(people => new ItemRequirementDisplay(people)),
        ];
        if (displays is not []) Add(Tray(displays));
        // One line at most is added, and the guild role comes before everything else. If only
        // people are missing there is no line, as their display stands in the tray.
        if (Result.NeedsHigherGuildRole)
            Add(new Localizer("obstacle.guildRole.reason") { Style = Missing });
        else if (Result.MissingPlayerLevels > 0 || Result.MissingIslandLevels > 0
            || Result.MissingInventoryItems.Count > 0)
            Add(new Localizer { Shows = RequirementText(next.Requirements!), Style = Missing });
        else if (next.Requirements is { MinGuildLevel: { } guildLevel } && Result.MissingGuildLevels > 0)
            Add(new Localizer { Shows = CreateText("upgrade.guildLevel", guildLevel), Style = Missing });
        // Stays false if neither a display nor a line was added, so an empty column takes no part
        // in the dialog.
        Active = Children.Count > 0;
    }

    /// <summary>Workers are stored as negative effects, so the amounts are compared by size.</summary>
    IEnumerable<ItemTransaction> ExtraPopulation(BuildingEffects next, BuildingEffects current) =>
        from effect in next.EffectResources
        where design.BuildingGrounds.Any(ground => ground.Workers == effect.Item)
        let before = current.EffectResources.FirstOrDefault(other => other.Item == effect.Item).Amount
        let need = Math.Abs(effect.Amount) - Math.Abs(before)
        where need > 0
        select effect with { Amount = need };

    /// <summary>
    /// Picks one text when several things are missing: items come before the player level, and that
    /// before the island level. It expects at least one of the three to be missing, since the last
    /// case reads the minimum island level without a check.
    /// </summary>
    LocalizerParams RequirementText(Requirements wanted)
    {
        // A player level that doesn't exist yet goes first, even before missing items, unless an
        // island level is required as well.
        if (IsOverMaxPlayerLevel && wanted.MinIslandLevel is null) return CreateText("obstacle.future.reason");
        if (Result.MissingInventoryItems is not [var missing, ..])
            return Result.MissingPlayerLevels > 0
                ? CreateText("obstacle.level.reason", wanted.MinPlayerLevel!.Value)
                : CreateText("obstacle.islandLevel.reason", wanted.MinIslandLevel!.Value);
        // The amount comes from the requirement's own list, which must contain the missing item,
        // because First throws if it finds none.
        var amount = wanted.CurrentResourceState.First(held => held.Item == missing.Item).Amount;
        // An item unknown to the design data leaves the name blank, and the sentence is still
        // shown.
        var name = design.Items.Find(missing.Item) is { } item
            ? CreateText(design.NameKey(item), amount)
            : CreateUnlocalizedPlainText("");
        return CreateText("upgrade.mustHold", amount, name);
    }

    static Panel Tray(UiNode[] displays) => new()
    {
        Style = Plates.Tray, Padding = new(30, 9),
        Children =
        [
            new Row
            {
                Height = 123, Spacing = 30, Gather = Align.Center,
                Children = [new Localizer("build.need") { Style = TextStyles.Soft }, .. displays],
            },
        ],
    };
}
