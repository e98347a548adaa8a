/*
 * Lays out one ranking place as a single row: medal or number, flag, name, points and rewards. The
 * constructor builds it all at once from its arguments, and the row has no way to change them
 * later. The player's own place gets a hollow orange plate instead of the tray.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Countries;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Inbox.Ui.Messages;

/// <summary>One place of a final ranking: who, with how many points, for what reward.</summary>
sealed class RankRow : Panel
{
    /// <summary>
    /// In order of rank, so that rank - 1 is the index.
    /// </summary>
    static readonly string[] Medals = ["medal-first", "medal-second", "medal-third"];

    public RankRow(int rank, string name, string country, long points, IEnumerable<ItemTransaction> rewards, bool isOwn)
    {
        Height = 69;
        Padding = new(12, 0, 21, 0);
        Style = isOwn ? Plates.Hollow with { Colors = Palette.Orange.Top } : Plates.Tray with { Radius = 18 };
        BlocksPointer = false;
        // Rank 1 takes Medals[0] and rank 3 takes Medals[2]. Rank 4, and also 0 or less, falls
        // outside the pattern and is shown as a number, so the index stays in range.
        UiNode place = rank is >= 1 and <= 3 ? new IconView(Medals[rank - 1], 54) : new Localizer { Shows = rank };
        // Medals and numbers get the same width, which keeps flags and names aligned between rows.
        place.Width = 60;
        var flag = new CountryFlagLoader(45);
        flag.SetFlag(country);
        Add(new Row
        {
            Spacing = 15,
            Children =
            [
                place,
                flag,
                new Localizer
                {
                    Shows = PlayerNames.ToText(name), Grow = 1, MaxLines = 1,
                    Style = TextStyles.Body with { Align = TextAlign.Left },
                },
                new Localizer { Shows = points, Style = TextStyles.Number },
                .. rewards.Select(reward => new ItemTransactionDisplay(reward, 45) { ShowsName = false, Width = 132 }),
            ],
        });
    }
}
