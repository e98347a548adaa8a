/*
 * Holds one Figure for each model key, so that everyone who asks for a character shares the models
 * it has already built. Creating the figures builds no models yet; that waits for their first use.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Quests.Characters.Figures;

/// <summary>The figures, by the key of their model.</summary>
sealed class FigureLibrary : GameService
{
    public IReadOnlyDictionary<string, Figure> All { get; } = new Dictionary<string, Figure>
    {
        ["resident/odile"] = new(VillageLooks.Odile),
        ["resident/bram"] = new(VillageLooks.Bram),
        ["resident/pim"] = new(VillageLooks.Pim),
        ["resident/isaura"] = new(VillageLooks.Isaura),
        ["resident/wren"] = new(TravellerLooks.Wren),
        ["resident/kiko"] = new(TravellerLooks.Kiko),
        ["resident/teo"] = new(TravellerLooks.Teo),
        ["resident/juno"] = new(TravellerLooks.Juno),
    };

    /// <summary>
    /// The View in the design data must be one of the keys above; an unknown one throws
    /// KeyNotFoundException. A new character needs an entry there too.
    /// </summary>
    public Figure Of(Id<Character> character) => All[Design.Characters[character].View];

    /// <summary>A character's own colour, for plates.</summary>
    public Engine.Painting.Gradient ColorsOf(Id<Character> character)
    {
        var bottom = Of(character).Look.Color;
        var top = bottom.Mixed(Engine.Drawing.Rgb.White, .3f);
        return new(new(top.R, top.G, top.B), new(bottom.R, bottom.G, bottom.B));
    }
}
