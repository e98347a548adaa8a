namespace Kestrel.Tidewood.Engine.Core;

/// <summary>Runs callbacks and logs their exceptions, so that one failure doesn't stop the others.</summary>
public static class Guard
{
    public static void Run<T>(T target, Action<T> action) where T : notnull =>
        Run(target, action, (on, run) => run(on));

    public static void Run(Action action) => Run(action, run => run());

    /// <summary>With an argument, so that the action needn't capture it.</summary>
    public static void Run<T, TArgument>(T target, TArgument argument, Action<T, TArgument> action) where T : notnull
    {
        try
        {
            action(target, argument);
        }
        catch (Exception exception)
        {
            Log.Exception(SourceOf(target), exception);
        }
    }

    /// <summary>Calls a predicate. A failure is logged and counts as false.</summary>
    public static bool Ask<T, TArgument>(T target, TArgument argument, Func<T, TArgument, bool> question)
        where T : notnull
    {
        try
        {
            return question(target, argument);
        }
        catch (Exception exception)
        {
            Log.Exception(SourceOf(target), exception);
            return false;
        }
    }

    /// <summary>Starts fire-and-forget work. Failures are logged; cancellation is not a failure.</summary>
    public static async void InBackground(Func<Task> work)
    {
        try
        {
            await work();
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception exception)
        {
            Log.Exception(SourceOf(work), exception);
        }
    }

    static Type SourceOf(object target) =>
        (target as Delegate)?.Method.DeclaringType is { } type ? type.DeclaringType ?? type : target.GetType();
}
