using System.Text.Json.Nodes;
using Kestrel.Tidewood.Game.Services.Consent;

namespace Kestrel.Tidewood.Game.Tests.Services;

/// <summary>Consent without its dialogs, and what has been recorded with it.</summary>
static class Logbook
{
    /// <summary>Refuses all other categories.</summary>
    public static void Allow(this TestIsland island, params ConsentCategory[] categories)
    {
        var choices = island.Get<LocalConsentPlatform>().Choices;
        foreach (var category in Enum.GetValues<ConsentCategory>()) choices.SetConsentStatus(category, false);
        foreach (var category in categories) choices.SetConsentStatus(category, true);
        choices.SaveConsentSettings();
        island.Player.RunFor(1.2);
    }

    public static string[] Records(this TestIsland island, string file)
    {
        island.Player.RunFor(.05);
        var path = Path.Combine(island.Options.Folders!.Data, "records", $"{file}.jsonl");
        return File.Exists(path) ? File.ReadAllLines(path) : [];
    }

    /// <summary>The values of one key, in the records that have it.</summary>
    public static string[] Recorded(this TestIsland island, string file, string key) =>
        [.. island.Records(file).Select(line => JsonNode.Parse(line)![key]?.ToString()).OfType<string>()];
}
