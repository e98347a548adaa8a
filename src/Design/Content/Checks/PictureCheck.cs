/*
 * Walks over each object in report.Places.Objects and reads a fixed set of property names from it
 * by reflection, so that one loop serves records of different types. A property that a type lacks,
 * or that holds no string, reads as null and is passed over. Icons and models are looked up in the
 * sets of report.Art, while colours are judged by their form alone.
 */
using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design.Content.Checks;

/// <summary>Every icon and model exists, where it is known which there are, and every colour is one.</summary>
static class PictureCheck
{
    static readonly string[] IconProperties =
        ["ConstructionIndicator", "IslandIcon", "BackgroundIcon", "EffectIcon", "RewardCelebrationIcon"];

    static readonly string[] ModelProperties =
        ["View", "AnimationObject", "Scaffold", "ConstructionSite", "Present", "QuestGiverAssetReference"];

    static readonly string[] ColorProperties =
        ["RewardBackgroundColor", "IconColor", "ResourceHolderBackgroundColor", "BookHighlightColor"];

    public static void Run(DesignData design, ContentReport report)
    {
        foreach (var part in report.Places.Objects)
        {
            // A buff hidden from the player is let off its "Icon" only; its other properties are
            // still checked.
            if (part is not BuffType { HideFromPlayer: true }) Expect(report.Art?.Icons, "Icon", "icon");
            foreach (var property in IconProperties) Expect(report.Art?.Icons, property, "icon");
            foreach (var property in ModelProperties) Expect(report.Art?.Models, property, "model");
            foreach (var property in ColorProperties)
                report.If(Text(property) is { Length: > 0 } color && !IsColor(color),
                    part, property, "a colour such as \"#ffb030\" belongs here");

            string? Text(string property) => part.GetType().GetProperty(property)?.GetValue(part) as string;

            void Expect(IReadOnlySet<string>? known, string property, string what)
            {
                var name = Text(property);
                // Without a set of known names nothing can be said to be missing, so nothing is
                // reported. An empty name counts as none.
                report.If(known is not null && !string.IsNullOrEmpty(name) && !known.Contains(name),
                    part, property, $"{what} \"{name}\" doesn't exist");
            }
        }
    }

    /// <summary>
    /// The slice takes what follows the "#", so "#ffb030" passes with its six hex digits, while
    /// "#fff" and "ffb030" fail.
    /// </summary>
    static bool IsColor(string text) => text is ['#', .. { Length: 6 } digits] && digits.All(char.IsAsciiHexDigit);
}
