/*
 * Lists what is still asked for before the next friendship level, one row per condition with a
 * mark on those that are met. The row for points is built once and kept, while Setup destroys and
 * rebuilds the rows for other friendships and for the player's level. The display judges each
 * condition itself and passes the result to FriendshipLevelRequirementEntry, which only shows it.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Quests.Friendships.Dialogs;

/// <summary>What the next level needs: points, friendships with others, and a level of the player.</summary>
sealed class FriendshipLevelRequirementDisplay : Panel
{
    readonly Column rows = new() { Spacing = 6 };
    readonly FriendshipLevelRequirementEntry pointEntry = new("heart", "friendship.pointsHint")
    {
        Components = [new UiElementRegisterer(UiElementType.FriendshipDialogPointRequirementDisplay)],
    };

    public FriendshipLevelRequirementDisplay()
    {
        Style = Plates.Tray;
        Padding = new(15, 9, 15, 15);
        Add(new Column { Spacing = 6, Children = [new Localizer("friendship.needs"), rows] });
        // Must stay the first child, since Setup keeps exactly one row and destroys those after
        // it.
        rows.Add(pointEntry);
    }

    public void Setup(int level, int points, NpcType npc)
    {
        // Runs before the early return, so a hidden display keeps no stale rows. ToList copies the
        // rows first, so that destroying them does not disturb the loop.
        foreach (var row in rows.Children.Skip(1).ToList()) row.Destroy();
        // Past this check, both this level and level + 1 must have a type.
        Active = npc.HasFriendshipLevels && level != npc.MaxLevel;
        if (!Active) return;

        var from = npc.TryGetFriendshipLevelType(level)!.RequiredPoints;
        var next = npc.TryGetFriendshipLevelType(level + 1)!;
        // The mark compares total points, but the text counts from the start of this level: with
        // levels at 30 and 80, 55 points read as 25 out of 50.
        pointEntry.Setup(points >= next.RequiredPoints, LocalizerParams.CreateText("friendship.needsPoints"),
            LocalizerParams.CreateText("friendship.outOf", points - from, next.RequiredPoints - from));
        // Two passes over the same requirements, so that rows for friends come before those for
        // the player's level.
        foreach (var friend in next.FriendshipRequirements.SelectMany(wanted => wanted.Friendship)) AddFriend(friend);
        foreach (var wanted in next.FriendshipRequirements)
            if (wanted.MinPlayerLevel is { } playerLevel) AddPlayerLevel(playerLevel);
    }

    /// <summary>
    /// Adds no row if the resident is not in the balancing data or the player has no friendship
    /// with them yet.
    /// </summary>
    void AddFriend(FriendshipRequirement wanted)
    {
        if (Get<IBalancingDataService>().Current.Npcs.Find(wanted.NpcId) is not { } other
            || !Get<IFriendshipService>().TryGetFriendshipForNpc(other.Id, out var friendship))
            return;
        var name = LocalizerParams.CreateText(other.FirstNameLocalizationKey);
        rows.Add(new FriendshipLevelRequirementEntry(other.Icon)).Setup(friendship.Level >= wanted.Level,
            LocalizerParams.CreateText("friendship.needsFriend", wanted.Level, name), progress: null);
    }

    void AddPlayerLevel(int wanted)
    {
        var level = Get<IPlayerService>().PlayerLevel.Current;
        rows.Add(new FriendshipLevelRequirementEntry("star")).Setup(
            level >= wanted, LocalizerParams.CreateText("friendship.needsPlayerLevel", wanted), progress: null);
    }
}

/// <summary>
/// One row with an icon, a text, an optional progress and a mark; the constructor fixes the icon
/// and the hint, and Setup fills in the rest.
/// </summary>
sealed class FriendshipLevelRequirementEntry : Panel
{
    readonly Localizer description = new() { Style = TextStyles.Body with { Align = TextAlign.Left }, Grow = 1 };
    readonly Localizer progressText = new() { Style = TextStyles.Number };
    readonly IconView metMark = new("yes", 45);

    /// <param name="hintKey">With it the row has a button that says how to get on.</param>
    public FriendshipLevelRequirementEntry(string icon, string? hintKey = null)
    {
        Style = Plates.Field;
        Height = 63;
        Padding = new(15, 3);
        var row = new Row { Spacing = 15, Children = [new IconView(icon, 54), description, progressText, metMark] };
        Add(row);
        if (hintKey is null) return;
        var guidance = row.Add(new PressArea { Children = [new IconView("help", 48)] });
        // Anchored to the whole row, not to the small button.
        guidance.Action = () => Get<IFloatingTextService>().ShowText(this, LocalizerParams.CreateText(hintKey));
    }

    /// <summary>
    /// Passing null for progress leaves the number empty, as for conditions that are simply met or
    /// not.
    /// </summary>
    public void Setup(bool isMet, LocalizerParams text, LocalizerParams? progress)
    {
        metMark.Active = isMet;
        description.Shows = text;
        progressText.Shows = progress;
    }
}
