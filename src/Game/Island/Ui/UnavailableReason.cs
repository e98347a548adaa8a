using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui;

/// <summary>What keeps the player from something.</summary>
/// <param name="Label">In two or three words, for a card.</param>
/// <param name="Reason">A full sentence, shown when the player presses it anyway.</param>
sealed record UnavailableReason(LocalizerParams Label, LocalizerParams Reason)
{
    /// <summary>Its texts are "obstacle.NAME" and "obstacle.NAME.reason".</summary>
    public static UnavailableReason Called(string name, params LocalizerParams[] placeholders) => new(
        LocalizerParams.CreateText($"obstacle.{name}", placeholders),
        LocalizerParams.CreateText($"obstacle.{name}.reason", placeholders));

    /// <summary>The first requirement that isn't met; null if all are.</summary>
    public static UnavailableReason? Of(DesignData design, Requirements? wanted, IPlayerFacts player) =>
        wanted?.Check(player) switch
        {
            null or { AreAllRequirementsMet: true } => null,
            { MissingPlayerLevels: > 0 } => OfLevel(design, wanted.MinPlayerLevel!.Value),
            { MissingIslandLevels: > 0 } => Called("islandLevel", wanted.MinIslandLevel!.Value),
            { MissingInventoryItems: [var item, ..] } => OfLack(design, item),
            { NeedsHigherGuildRole: true } => Called("guildRole"),
            { MissingGuildLevels: > 0 } => Called("guild"),
            _ => Called("other"),
        };

    /// <summary>Buildings need people. Negative changes must be covered by what is there.</summary>
    public static UnavailableReason? Of(DesignData design, IEnumerable<ItemTransaction> changes, IInventory inventory)
    {
        var taken = changes.Where(change => change.Amount < 0).Select(change => -change);
        if (taken.MissingToPay(design, inventory) is not [var item, ..]) return null;
        return OfLack(design, item, AreWorkers(design, item) ? "workers" : "islandValue");
    }

    /// <summary>Why a building can't leave the island, which would then lack this much of what it provides.</summary>
    public static LocalizerParams ReasonToKeep(DesignData design, ItemTransaction lacking) =>
        AreWorkers(design, lacking) ? LocalizerParams.CreateText("building.needed.workers", lacking.Amount)
        : LocalizerParams.CreateText("building.needed", lacking.Amount, NameOf(design, lacking));

    /// <summary>Answers a press on something that can't be had.</summary>
    public void Tell(UiNode pressed)
    {
        var tools = pressed.Stage.Tools;
        tools.Get<IAudioService>().Play("blocked");
        tools.Get<IFloatingTextService>().ShowText(pressed, Reason);
    }

    static UnavailableReason OfLevel(DesignData design, int wanted) =>
        wanted > design.PlayerLevels.Max(level => level.Level) ? Called("future") : Called("level", wanted);

    static UnavailableReason OfLack(DesignData design, ItemTransaction item, string name = "lacking") =>
        Called(name, item.Amount, NameOf(design, item));

    static LocalizerParams NameOf(DesignData design, ItemTransaction item) =>
        LocalizerParams.CreateText(design.NameKey(design.Items[item.Item]), item.Amount);

    static bool AreWorkers(DesignData design, ItemTransaction item) =>
        design.BuildingGrounds.Any(ground => ground.Workers == item.Item);
}
