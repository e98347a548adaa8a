/*
 * Sets up what emblems add to the game: a painted item icon for each part, the content check of
 * the colours and a scene of samples. An item icon is the default emblem from the design data with
 * one part swapped in. The scene's emblems come from Sample, which turns a running number into a
 * combination of parts.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Emblems;

/// <summary>The emblems of guilds.</summary>
sealed class EmblemsFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var design = game.Options.Design;
        AddItemIcons(game.Get<Portraits>(), design);
        game.ContentCheck(EmblemColorPicker.CheckForRemovedColors);
        // The ranges follow on from each other, 0 to 7, 8 to 20, 21 to 40 and 41 to 70, so no
        // number is shown twice.
        game.Scene("guild/emblems", () => new Column
        {
            Spacing = 24, Gather = Align.Center,
            Children = [Samples(design, 0, 8, 198), Samples(design, 8, 13, 120), Samples(design, 21, 20, 72),
                Samples(design, 41, 30, 42)],
        });
    }

    /// <summary>Where a part is shown as an item, such as a reward, it is put on the default emblem.</summary>
    static void AddItemIcons(Portraits portraits, DesignData design)
    {
        foreach (var (name, icon) in EmblemIcons.All) Add(name, usual => usual with { Icon = icon });
        // Borders and patterns drop the default icon, which would cover part of them.
        foreach (var (name, border) in EmblemBorders.All)
            Add(name, usual => usual with { Border = border, Icon = null });
        foreach (var (name, pattern) in EmblemPatterns.All)
            Add(name, usual => usual with { Pattern = pattern, Icon = null });

        // The default emblem is resolved inside the callback, each time an image is painted.
        void Add(string name, Func<EmblemDrawing, EmblemDrawing> change) =>
            portraits.AddPaintedIcon(name, size => change(CustomizableEmblem.Resolve(design, new())).ToImage(size));
    }

    static Row Samples(DesignData design, int first, int count, float size) => new()
    {
        Spacing = 9, Gather = Align.Center,
        Children = [.. Enumerable.Range(first, count).Select(number =>
        {
            var emblem = new CustomizableEmblem(size);
            emblem.Setup(Sample(design, number));
            return emblem;
        })],
    };

    /// <summary>Another emblem for each number.</summary>
    internal static GuildVisualParam Sample(DesignData design, int number)
    {
        // The parts advance at different rates, so that combinations vary. Number 12 takes icon
        // and border 12, pattern 3 * 12 + 1 = 37 and colour 12 + 1 = 13, each wrapped around its
        // group.
        return new()
        {
            Icon = Pick(GuildEmblems.Icons, number), Border = Pick(GuildEmblems.Borders, number),
            Pattern = Pick(GuildEmblems.Patterns, 3 * number + number / 10),
            Color = Pick(GuildEmblems.Colors, number + number / 10),
        };

        int Pick(Id<InventoryGroupType> group, int index)
        {
            var options = design.InventoryItems(group).ToList();
            // The group needs at least one item, since a remainder by zero throws.
            return options[index % options.Count].Id;
        }
    }
}
