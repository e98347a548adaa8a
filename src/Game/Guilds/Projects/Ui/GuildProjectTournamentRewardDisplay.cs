/*
 * Fills the inherited item display with the icon, title and description from the guild
 * tournament's points definition, which each Show reads anew, and clears the icon again when it is
 * disposed of.
 */
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Events.Tournaments;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Projects.Ui;

/// <summary>An amount of the guild tournament's points, whether one runs or not.</summary>
public sealed class GuildProjectTournamentRewardDisplay(float size = 96) : ItemDisplay(size: size), IDisposable
{
    public void Show(long amount)
    {
        var points = Get<IGuildTournamentService>().Tournament.PointsDefinition;
        Setup(points.Icon, amount, CreateText(points.TitleKey), CreateText(points.DescriptionKey));
    }

    public void Dispose() => ClearIcon();
}
