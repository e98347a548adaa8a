using Kestrel.Tidewood.Server.Disk;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>
/// Keeps each step of work whole or undoes it whole: in memory, in the database and in the outbox. Steps may contain
/// steps. Kept steps reach the disk together, at the next commit.
/// </summary>
sealed class Ledger(ServerOptions options, Database database, Outbox outbox)
{
    /// <summary>More than this in one step means that listeners trigger each other without end.</summary>
    const int MaxDeferred = 100_000;

    readonly List<Action> undoLog = [];
    readonly Stack<Queue<Action>> deferredByStep = [];

    /// <summary>
    /// What the running step has asked for. What only its callers hold can't change now, and needn't be compared.
    /// </summary>
    HashSet<ITracked> tracked = [];

    /// <summary>State that was handed out is saved if it differs at the end of the step.</summary>
    public void Track(ITracked state) => tracked.Add(state);

    /// <summary>Restores something in memory if the running step is undone, or can't be committed.</summary>
    public void OnUndo(Action restore) => undoLog.Add(restore);

    /// <summary>Runs later in the running step.</summary>
    public void Defer(Action work) => deferredByStep.Peek().Enqueue(work);

    /// <summary>If the work throws, nothing of it remains; documents that it changed must be asked for again.</summary>
    public void Step(Action work) => KeepOrUndo(() =>
    {
        work();
        Flush();
    }, isApart: false);

    /// <summary>A step whose failure is logged and holds up nothing else. It runs <see cref="Apart"/>.</summary>
    public bool TryStep(Action work, string name)
    {
        try
        {
            KeepOrUndo(() =>
            {
                work();
                Flush();
            }, isApart: true);
            return true;
        }
        catch (Exception e)
        {
            options.Log($"{name} failed: {e}");
            return false;
        }
    }

    /// <summary>
    /// Runs and flushes work whose documents never reach its caller. They can't change unasked any more, so later saves
    /// of the turn needn't compare them again.
    /// </summary>
    public void Apart(Action work)
    {
        Save(); // A step within the work may be undone, and mustn't take the callers' changes with it.
        var outer = tracked;
        tracked = [];
        try
        {
            work();
            Flush();
        }
        catch
        {
            outer.UnionWith(tracked); // The step that is undone now needs them.
            throw;
        }
        finally
        {
            tracked = outer;
        }
    }

    /// <summary>Runs what the running step has deferred, and writes all changes to the database.</summary>
    public void Flush()
    {
        for (var count = 0; deferredByStep.Peek().TryDequeue(out var work); count++)
        {
            if (count == MaxDeferred)
                throw new InvalidOperationException("Facts keep causing further facts.");
            work();
        }
        Save();
    }

    /// <summary>Returns when all kept steps are on the disk and their messages are sent.</summary>
    public void Commit()
    {
        database.Commit();
        undoLog.Clear();
        outbox.Flush();
    }

    /// <summary>Undoes every step since the last commit.</summary>
    public void Rollback()
    {
        try
        {
            Restore(0, 0);
        }
        finally
        {
            database.Rollback();
        }
    }

    /// <param name="work">Ends with a <see cref="Flush"/>.</param>
    /// <param name="isApart">See <see cref="Apart"/>.</param>
    void KeepOrUndo(Action work, bool isApart)
    {
        Save(); // What the enclosing step has changed so far isn't undone with this one.
        var undoMark = undoLog.Count;
        var outboxMark = outbox.Count;
        database.BeginStep();
        deferredByStep.Push([]);
        var outer = tracked;
        tracked = [];
        try
        {
            work();
            database.KeepStep();
        }
        catch
        {
            database.UndoStep();
            Restore(undoMark, outboxMark);
            throw;
        }
        finally
        {
            if (!isApart)
                outer.UnionWith(tracked);
            tracked = outer;
            deferredByStep.Pop();
            if (deferredByStep.Count == 0)
                tracked.Clear();
        }
    }

    void Save()
    {
        foreach (var state in tracked)
            state.Save();
    }

    void Restore(int undoMark, int outboxMark)
    {
        outbox.Truncate(outboxMark);
        for (var i = undoLog.Count - 1; i >= undoMark; i--)
            undoLog[i]();
        undoLog.RemoveRange(undoMark, undoLog.Count - undoMark);

        // An enclosing step may still hold documents: only the changed ones are taken from it.
        var isNested = deferredByStep.Count > 1;
        foreach (var state in tracked.Where(state => !isNested || state.IsChanged))
            state.Discard();
    }
}

/// <summary>State in memory that has a copy in the database.</summary>
interface ITracked
{
    bool IsChanged { get; }

    /// <summary>Writes what has changed, if anything.</summary>
    void Save();

    /// <summary>Forgets what is in memory. It is read again when needed.</summary>
    void Discard();
}
