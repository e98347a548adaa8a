/*
 * Turns contribution entries into ranking rows with a medal or number, flag, name, points and
 * reward. ShowProjectParticipationEntries has the factory join each entry with its reward and the
 * mark for the player's own row, then hands the result to the list, whose cells only draw it. Rows
 * keep the order of the entries, as nothing here sorts them, and the rank shown is the one in the
 * entry, not its position.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Countries;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Projects.Ui;

/// <param name="Reward">Null if the design data have none for it.</param>
public sealed record GuildProjectParticipationData(
    GuildProjectContributionParam ContributionParam, bool IsOwnPlayer, ItemTransaction? Reward);

/// <summary>The members' ranking of a project, in its dialog and in the letter after it.</summary>
public sealed class GuildProjectParticipationScrollerController : RecyclingList<GuildProjectParticipationData>
{
    /// <summary>
    /// One template serves all lists of this type; its lambda makes a fresh view for each cell.
    /// </summary>
    static readonly CellTemplate<GuildProjectParticipationData> Cell =
        new(() => new GuildProjectParticipationCellView());

    public GuildProjectParticipationScrollerController()
    {
        Template = _ => Cell;
        Spacing = 6;
    }

    /// <param name="contributionRewards">What was granted, entry by entry. The rest get what their rank earns.</param>
    public void ShowProjectParticipationEntries(
        IReadOnlyList<GuildProjectContributionParam> entries, IReadOnlyList<ItemParam>? contributionRewards,
        int projectBalancingId, int difficultyLevel)
    {
        Items = new GuildProjectParticipationDataFactory(Stage.Tools)
            .CreateParticipationData(entries, contributionRewards, projectBalancingId, difficultyLevel);
        // Back to the top, since a position left from earlier entries means nothing for the new
        // ones.
        ScrollShare = 0;
    }
}

/// <summary>
/// Isn't a node of the view tree, so it reaches the services through the toolbox passed in.
/// </summary>
sealed class GuildProjectParticipationDataFactory(Toolbox tools)
{
    public List<GuildProjectParticipationData> CreateParticipationData(
        IReadOnlyList<GuildProjectContributionParam> entries, IReadOnlyList<ItemParam>? contributionRewards,
        int projectBalancingId, int difficultyLevel)
    {
        var design = tools.Get<IBalancingDataService>().Current;
        // An unknown project gives no rows at all, even if there are entries and granted rewards.
        if (design.GuildProjects.Find(new(projectBalancingId)) is not { } project) return [];

        // Can be null; the rows are still made then, with a granted reward or none.
        var level = project.GetDifficultyLevel(difficultyLevel);
        var buffs = tools.Get<IBuffService>().Active.Current;
        var ownId = tools.Get<IPlayerService>().PlayerId.Current;
        // Granted rewards are matched by position, so they must come in the order of the entries.
        // With three entries and two granted rewards, the third finds nothing at index 2 and falls
        // back to the reward for its rank. If that is missing too, Reward is null.
        return
        [
            .. entries.Select((entry, index) => new GuildProjectParticipationData(
                entry, entry.PlayerId == ownId,
                contributionRewards?.ElementAtOrDefault(index)?.ToItemTransaction()
                ?? level?.GetRewardForRank(entry.Rank, entries.Count, buffs))),
        ];
    }
}

sealed class GuildProjectParticipationCellView : ListCell<GuildProjectParticipationData>
{
    static readonly string[] Medals = ["medal-first", "medal-second", "medal-third"];

    readonly IconView medal = new(size: 54);
    readonly Localizer rank = new(), points = new() { MaxLines = 1 }, name = new() { Grow = 1, MaxLines = 1 };
    readonly CountryFlagLoader flag = new(45);
    readonly ItemTransactionDisplay reward = new(size: 45) { ShowsName = false, Width = 150 };
    readonly Panel background;

    public GuildProjectParticipationCellView()
    {
        Height = 69;
        var place = new UiNode { Width = 60, Children = [medal, rank] };
        background = Add(new Panel
        {
            Padding = new(12, 0, 15, 0), BlocksPointer = false,
            Children = [new Row { Spacing = 15, Children = [place, flag, name, points, reward] }],
        });
    }

    protected override void Fill(GuildProjectParticipationData item)
    {
        var entry = item.ContributionParam;
        // Ranks 1 to 3 read index 0 to 2. Rank 4 asks for index 3 and rank 0 for index -1; both
        // lie outside the array and give null, so the icon is empty.
        medal.Icon = Medals.ElementAtOrDefault(entry.Rank - 1) ?? "";
        // Shows either the medal or the number; the null also clears a number left from the cell's
        // previous entry.
        rank.Shows = medal.Icon == "" ? CreateNumber(entry.Rank) : null;
        flag.SetFlag(entry.CountryCode);
        name.Shows = PlayerNames.ToText(entry.Name);
        points.Shows = CreateText("projects.points", entry.Amount);
        // A recycled cell may still show another member's reward, so a missing one has to be
        // switched off explicitly.
        if (item.Reward is { } earned) reward.DisplayTransaction(earned);
        else reward.DisableDisplay();

        background.Style = Plates.Hollow with { Colors = item.IsOwnPlayer ? Palette.Orange : Palette.Cream };
        // Chosen together with the background, so that the text suits the orange of the player's
        // own row.
        var text = item.IsOwnPlayer ? TextStyles.On(Palette.Orange, 27) : TextStyles.Body;
        rank.Style = points.Style = reward.TextStyle = text;
        // The name takes a copy of the style, so its left alignment doesn't reach the rank, points
        // and reward.
        name.Style = text with { Align = TextAlign.Left };
    }
}
