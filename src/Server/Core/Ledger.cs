using Kestrel.Tidewood.Server.Disk;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>
/// Keeps what happens in a turn whole or undoes it whole: in memory, in the database, and in what players are told.
/// They are told when it is on the disk.
/// </summary>
sealed class Ledger(Database database, Players players, News news)
{
    /// <summary>Writes what has changed in memory, and returns whether anything has since the last keeping.</summary>
    public bool Write()
    {
        players.Save();
        return database.HasChanges;
    }

    public void Keep()
    {
        Write();
        players.Overlook();
        database.KeepStep();
        news.Keep();
    }

    /// <summary>Goes back to what was kept last.</summary>
    public void Undo()
    {
        players.ForgetUsed();
        database.UndoStep();
        news.Undo();
    }

    /// <summary>Returns when everything kept is on the disk and told.</summary>
    public void Commit()
    {
        database.Commit();
        news.Tell();
    }

    /// <summary>Nothing since the last commit has happened, and nobody hears of it.</summary>
    public void Abandon()
    {
        players.ForgetAll();
        database.Rollback();
        news.Clear();
    }
}
