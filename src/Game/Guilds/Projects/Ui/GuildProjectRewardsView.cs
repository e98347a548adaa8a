/*
 * Draws one row of rewards: the item slots, then the tournament points, then the boost. The
 * displays are built once in the constructor and are only filled, shown or hidden afterwards.
 * Setup fills the item slots and hands the rest to UpdateTournamentRewards, which splits it
 * between the points and the boost; either can also be updated alone. The boost display changes
 * from countdown to percentage by itself when its timer ends, so the row needn't be set up again
 * for that.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Events.Tournaments;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Projects.Ui;

/// <summary>What the guild gets for a project: items, and during a tournament points and a boost.</summary>
sealed class GuildProjectRewardsView : Row
{
    const float IconSize = 87;

    readonly ItemDisplay[] rewardDisplays = [.. Enumerable.Range(0, GuildProjectType.MostRewards)
        .Select(_ => new ItemDisplay(size: IconSize) { InventoryType = InventoryTypes.GuildInventory })];

    readonly TournamentPointDisplay points = new(IconSize) { Kind = TournamentKind.Guild, ApplyHappinessBuff = false };
    readonly GuildProjectBoostRewardDisplay boost = new(IconSize);

    public GuildProjectRewardsView()
    {
        Spacing = 54;
        Gather = Align.Center;
        Children = [.. rewardDisplays, points, boost];
    }

    /// <param name="tournamentPoints">With the guild's boost; 0 while there are none to earn.</param>
    public void Setup(IReadOnlyList<ItemTransaction> rewards, long tournamentPoints, int cooldownEnd, int boostIncrease)
    {
        // The loop runs over the displays and not over the rewards, so a list longer than
        // MostRewards shows only its first entries. With 2 rewards, slots 0 and 1 are filled and
        // the later ones hidden; an empty list hides them all.
        foreach (var (index, display) in rewardDisplays.Index())
            if (index < rewards.Count) display.Setup(rewards[index].Item, SignedAmount.Of(rewards[index].Amount));
            else display.Active = false;
        UpdateTournamentRewards(tournamentPoints, cooldownEnd, boostIncrease);
    }

    public void UpdateTournamentRewards(long tournamentPoints, int cooldownEnd, int boostIncrease)
    {
        UpdateTournamentPointReward(tournamentPoints);
        // The boost hangs on the points: with 0 points both are hidden, whatever the boost's own
        // values are.
        UpdateTournamentPointBoostReward(cooldownEnd, boostIncrease, isShown: tournamentPoints > 0);
    }

    public void UpdateTournamentPointReward(long tournamentPoints)
    {
        points.Active = tournamentPoints > 0;
        points.TryAddTournamentPoints(tournamentPoints);
    }

    public void UpdateTournamentPointBoostReward(int cooldownEnd, int boostIncrease, bool isShown)
    {
        boost.Active = isShown;
        boost.UpdateProjectBoostReward(cooldownEnd, boostIncrease);
    }
}

/// <summary>The boost that a project grants, or how long it takes until it does so again.</summary>
sealed class GuildProjectBoostRewardDisplay : UiNode
{
    readonly InventoryIconDisplay icon;
    readonly Localizer boostText;
    readonly TimerDisplayHolder cooldown = new() { AlignY = Align.End, WarnsFrom = 0, Margin = new(0, 0, 0, -12) };

    public GuildProjectBoostRewardDisplay(float size)
    {
        Align = Align.Center;
        Height = MinWidth = size * 1.2f;
        icon = new(size) { HasTooltip = true, AlignY = Align.Start };
        boostText = new() { Style = TextStyles.On(Palette.Ink, size * .34f), AlignY = Align.End };
        // Swaps the texts only. The percentage was already set by the last update, even while the
        // countdown covered for it.
        cooldown.Ended = () => ShowCooldown(false);
        Children = [icon, boostText, cooldown];
    }

    /// <param name="boostIncrease">In per cent.</param>
    public void UpdateProjectBoostReward(int cooldownEnd, int boostIncrease)
    {
        // Dividing by 100.0 keeps the fraction: 25 becomes 0.25, where an integer division would
        // give 0.
        boostText.Shows = CreatePercentage(boostIncrease / 100.0);
        cooldown.UpdateTimerDisplay(cooldownEnd);
        // The comparison is strict, so a cooldown that ends in the present second already counts
        // as over and the percentage shows.
        ShowCooldown(Get<ITimeService>().CurrentUtcTimestampInt < cooldownEnd);
    }

    protected override void OnEnabled()
    {
        var design = Get<IBalancingDataService>().Current;
        icon.ShowIcon(design.Resources[new Id<ResourceType>(design.Guild.TournamentBooster.Id)]);
    }

    /// <summary>
    /// Keeps exactly one of the two active, as both sit at the lower end of the display.
    /// </summary>
    void ShowCooldown(bool isCoolingDown)
    {
        cooldown.Active = isCoolingDown;
        boostText.Active = !isCoolingDown;
    }
}
