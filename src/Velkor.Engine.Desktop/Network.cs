using System.Net.NetworkInformation;

namespace Velkor.Engine.Desktop;

/// <summary>Whether and how this machine is connected. Asking costs milliseconds, so the answer is kept until something changes.</summary>
sealed class Network : IDisposable
{
    // boxed, so that one thread may forget it while another reads
    object? known;

    public Network() => NetworkChange.NetworkAddressChanged += Forget;

    public Reachability Reachability => (Reachability)(Volatile.Read(ref known) ?? Look());

    object Look()
    {
        var connected = NetworkInterface.GetAllNetworkInterfaces()
            .Where(device => device.OperationalStatus is OperationalStatus.Up or OperationalStatus.Unknown
                && device.NetworkInterfaceType != NetworkInterfaceType.Loopback)
            .Select(device => device.NetworkInterfaceType).ToList();
        object seen = connected.Count == 0 ? Reachability.NotReachable
            : connected.All(type => type is NetworkInterfaceType.Wwanpp or NetworkInterfaceType.Wwanpp2) ? Reachability.ReachableViaCarrierDataNetwork
            : Reachability.ReachableViaLocalAreaNetwork;
        Volatile.Write(ref known, seen);
        return seen;
    }

    void Forget(object? sender, EventArgs e) => Volatile.Write(ref known, null);

    public void Dispose() => NetworkChange.NetworkAddressChanged -= Forget;
}
