using System.Runtime.InteropServices;

namespace Kestrel.Tidewood.Desktop;

/// <summary>Lets the program end in good order when its console or the system asks. Asking twice ends it at once.</summary>
sealed class EndSignals : IDisposable
{
    readonly Action end;
    readonly PosixSignalRegistration[] heard;
    bool isEnding;

    public EndSignals(Action end)
    {
        this.end = end;
        heard = [.. new[] { PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP }.Select(Hear)];
    }

    public void Dispose()
    {
        foreach (var signal in heard) signal.Dispose();
    }

    PosixSignalRegistration Hear(PosixSignal signal) => PosixSignalRegistration.Create(signal, asked =>
    {
        asked.Cancel = !isEnding;
        isEnding = true;
        end();
    });
}
