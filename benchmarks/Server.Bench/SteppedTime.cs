/*
 * Gives the code under test a clock that stands still until Now is set.
 */
namespace Kestrel.Tidewood.Server.Bench;

sealed class SteppedTime : TimeProvider
{
    public DateTimeOffset Now { get; set; } = System.GetUtcNow();

    public override DateTimeOffset GetUtcNow() => Now;
}
