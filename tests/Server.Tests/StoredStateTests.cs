using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>Saved worlds survive changes of the classes that they are loaded into.</summary>
public class StoredStateTests
{
    /// <summary>Each domain has a file in the folder Stored that lists what saved worlds may contain.</summary>
    [Fact]
    public void Everything_that_was_ever_stored_can_still_be_read()
    {
        var folder = Path.Combine(Sources.Root, "tests", "Server.Tests", "Stored");
        var states = typeof(IState).Assembly.GetTypes()
            .Where(type => type.IsClass && type.IsAssignableTo(typeof(IState)))
            .ToDictionary(type => (string)type.GetProperty(nameof(IState.Domain))!.GetValue(null)!);
        var problems = Directory.GetFiles(folder).Select(file => Path.GetFileNameWithoutExtension(file))
            .Except(states.Keys).Select(domain => $"No class reads the domain {domain} any more.").ToList();

        foreach (var (domain, type) in states)
        {
            var file = Path.Combine(folder, $"{domain}.txt");
            var recorded = File.Exists(file) ? File.ReadAllLines(file) : [];
            var readable = Shape(type, "$", []).ToList();
            var removed = readable.Where(line => line.EndsWith(Removed)).Select(line => line[..^Removed.Length]);
            problems.AddRange(recorded.Except(readable)
                .Where(line => !removed.Any(path => " .[".Any(next => line.StartsWith(path + next))))
                .Select(line => $"{type.Name} no longer reads {line}: see [FormerName] and [RemovedProperty]."));

            if (readable.Except(recorded).ToList() is { Count: > 0 } added)
            {
                File.AppendAllLines(file, added);
                problems.Add($"{type.Name} stores something new. It is now recorded in {file}: commit that.");
            }
        }
        Assert.True(problems.Count == 0, string.Join('\n', problems));
    }

    [Fact]
    public void New_properties_start_with_their_initial_value_and_renamed_ones_keep_theirs()
    {
        var loaded = JsonSerializer.Deserialize<Renamed>("""{"Old":7,"Gone":[1]}""", StoredJson.Options)!;
        Assert.Equal("""{"New":7,"Added":[]}""", JsonSerializer.Serialize(loaded, StoredJson.Options));
        Assert.Throws<JsonException>(() => JsonSerializer.Deserialize<Renamed>("""{"Lost":7}""", StoredJson.Options));
    }

    [Theory]
    [InlineData(typeof(NeverLoaded))]
    [InlineData(typeof(LoadedAsNull))]
    [InlineData(typeof((int, int)))]
    public void A_class_that_could_load_wrongly_is_rejected(Type type) =>
        Assert.Throws<InvalidOperationException>(() => StoredJson.Options.GetTypeInfo(type));

    const string Removed = " removed";

    /// <summary>One line for each value: its path and its type. Enumerations are stored as numbers.</summary>
    static IEnumerable<string> Shape(Type type, string path, Type[] outer)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        var json = StoredJson.Options.GetTypeInfo(type);
        return json.Kind switch
        {
            _ when outer.Contains(type) => [$"{path} recursive"],
            _ when type == typeof(JsonElement) => [path + Removed],
            _ when type.IsEnum => type.GetFields(BindingFlags.Public | BindingFlags.Static)
                .Select(value => $"{path} {value.GetRawConstantValue()} = {value.Name}"),
            JsonTypeInfoKind.Object =>
                json.Properties.SelectMany(part => Shape(part.PropertyType, $"{path}.{part.Name}", [.. outer, type])),
            JsonTypeInfoKind.Enumerable => Shape(json.ElementType!, $"{path}[]", outer),
            JsonTypeInfoKind.Dictionary => Shape(json.ElementType!, $"{path}[key]", outer),
            _ => [$"{path} {type.Name.Split('`')[0]}"],
        };
    }

    [RemovedProperty("Gone")]
    sealed class Renamed
    {
        [FormerName("Old")]
        public int New { get; init; }

        public List<int> Added { get; init; } = [];
        public int Computed => New + 1;
    }

    sealed class NeverLoaded
    {
        public List<int> Ids { get; } = [];
    }

    sealed record LoadedAsNull(List<int> Ids);
}
