using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design.Content.Checks;

/// <summary>Every icon and model exists, where it is known which there are.</summary>
static class PictureCheck
{
    static readonly string[] ModelProperties = ["View", "AnimationObject", "Scaffold", "ConstructionSite", "Present"];

    public static void Run(DesignData design, ContentReport report)
    {
        foreach (var part in report.Places.Objects)
        {
            if (part is not BuffType { HideFromPlayer: true }) Expect(report.Art?.Icons, "Icon", "icon");
            Expect(report.Art?.Icons, "ConstructionIndicator", "icon");
            foreach (var property in ModelProperties) Expect(report.Art?.Models, property, "model");

            void Expect(IReadOnlySet<string>? known, string property, string what)
            {
                var name = part.GetType().GetProperty(property)?.GetValue(part) as string;
                report.If(known is not null && !string.IsNullOrEmpty(name) && !known.Contains(name),
                    part, property, $"{what} \"{name}\" doesn't exist");
            }
        }
    }
}
