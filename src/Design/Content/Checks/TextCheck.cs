/*
 * Collects the text keys that records, fish, runes and their parts ask for, and reports those
 * without an English text. Expect also puts every key into a shared set, which is used the other
 * way round at the end: texts under a list's name that nothing asked for are reported as unused.
 * That search must therefore come after all calls of Expect. Keys are compared with exact case
 * here, so a separate step finds those that differ only in case.
 */
using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design.Content.Checks;

/// <summary>What the player sees has an English name, and a description where one is shown.</summary>
static class TextCheck
{
    static readonly HashSet<string> Named =
    [
        "events",
        "achievements", "buffs", "buffEvents", "buildingGrounds", "buildingGroups", "chainOffers", "countries",
        "cruiseShipMissions", "dailyQuests", "energies", "featureUnlocks", "fishables", "fishingMissionBoats",
        "guildProjects", "npcPresents", "npcs", "offers", "quests", "randomResourceContainers", "recipes", "researches",
        "resourceGroups", "resources", "runes", "seasonFestivalQuests", "seasonFestivals", "skins", "thresholdEvents",
        "tournaments", "characters",
    ];

    static readonly HashSet<string> Described =
    [
        "events",
        "achievements", "buffEvents", "buildingGroups", "featureUnlocks", "fishables", "npcPresents", "quests",
        "guildProjects", "researches", "resourceGroups", "resources", "runes", "skins",
    ];

    /// <summary>Where a record names a text by its key.</summary>
    static readonly string[] KeyProperties = ["NameKey", "TitleKey", "DescriptionKey", "ProduceButtonLocaKey"];

    public static void Run(DesignData design, ContentReport report)
    {
        var texts = ContentTexts.Read(report.Folder, "en", report.Add);
        // A blank text counts as missing, since its key doesn't get in here.
        var written = texts.Where(text => !string.IsNullOrWhiteSpace(text.Text)).Select(text => text.Key).ToHashSet();
        var shown = new HashSet<string>();
        foreach (var list in ContentList.All)
            foreach (var (record, name) in list.Records(design))
            {
                // A buff needs no text under its own name if it is hidden or has a title key; the
                // loop over KeyProperties looks after that key.
                if (Named.Contains(list.Name) && record is not (BuffType { HideFromPlayer: true }
                    or BuffType { TitleKey: not "" }))
                    Expect(record, $"{list.Name}.{name}");
                foreach (var key in (record as IHasTexts)?.TextKeys ?? []) Expect(record, key);
                if (Described.Contains(list.Name))
                    Expect(record, $"{list.Name}.{name}.description");
            }
        foreach (var fish in design.Fishables)
        {
            if (fish.TopLures.Count > 0) Expect(fish, fish.SecretHintLocaKey);
            Expect(fish, fish.SellLocalizationKey);
            Expect(fish, fish.ReleaseLocalizationKey);
        }
        foreach (var rune in design.Runes) Expect(rune, rune.ShrineDescriptionKey);
        // Reflection looks for these properties on every object that was read, nested parts
        // included, and passes over types without them and empty keys.
        foreach (var part in report.Places.Objects)
            foreach (var property in KeyProperties)
                if (part.GetType().GetProperty(property)?.GetValue(part) is string { Length: > 0 } key)
                    Expect(part, key, property);
        // Equal keys are merged first, so a key written twice isn't reported here. "Buffs.a" and
        // "buffs.a" share a group, and the second one is reported.
        foreach (var spellings in texts.DistinctBy(text => text.Key).GroupBy(text => text.Key.ToUpperInvariant()))
            foreach (var (key, _, file, offset) in spellings.Skip(1))
                report.Add(file.Problem(offset, $"\"{key}\" and \"{spellings.First().Key}\" differ only in case"));
        var lists = ContentList.All.Select(list => list.Name).ToHashSet();
        // The part before the first dot must be a list's name, so "recipes.bread" can be reported
        // but a key outside the lists can't.
        foreach (var (key, _, file, offset) in texts)
            if (lists.Contains(key.Split('.')[0]) && !shown.Contains(key))
                report.Add(file.Problem(offset, $"nothing shows \"{key}\""));

        void Expect(object record, string key, string property = "Name")
        {
            shown.Add(key);
            report.If(!written.Contains(key), record, property, $"the English text \"{key}\" is missing");
        }
    }
}
