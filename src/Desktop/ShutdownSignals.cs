using System.Runtime.InteropServices;

namespace Kestrel.Tidewood.Desktop;

/// <summary>Ends the program in good order when console or system ask. Asking twice ends it at once.</summary>
sealed class ShutdownSignals : IDisposable
{
    readonly Action end;
    readonly PosixSignalRegistration[] registrations;
    bool isEnding;

    public ShutdownSignals(Action end)
    {
        this.end = end;
        registrations = [.. new[] { PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP }.Select(Register)];
    }

    public void Dispose()
    {
        foreach (var signal in registrations) signal.Dispose();
    }

    PosixSignalRegistration Register(PosixSignal signal) => PosixSignalRegistration.Create(signal, context =>
    {
        context.Cancel = !isEnding;
        isEnding = true;
        end();
    });
}
