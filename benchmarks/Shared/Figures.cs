using System.Globalization;

namespace Kestrel.Tidewood.Benchmarks;

/// <summary>The lines of the table that a benchmark prints.</summary>
static class Figures
{
    /// <summary>Begins a part of the table.</summary>
    public static void Title(string title) => Console.WriteLine($"\n{title}");

    /// <summary>What was measured, beside what we hold ourselves to.</summary>
    public static void Print(string what, double value, string unit, double? atMost = null, double? atLeast = null)
    {
        var aim = atMost is { } most ? $"≤ {Short(most)}" : atLeast is { } least ? $"≥ {Short(least)}" : "";
        var mark = value > atMost || value < atLeast ? "missed" : "";
        Console.WriteLine($"  {what,-62}{Short(value),9} {unit,-7}{aim,8}  {mark}".TrimEnd());
    }

    static string Short(double value) =>
        value.ToString(value < 10 ? "0.##" : value < 100 ? "0.#" : "#,0", CultureInfo.InvariantCulture);
}
