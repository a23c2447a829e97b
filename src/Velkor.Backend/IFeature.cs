using Velkor.Backend.Core;
using Velkor.Backend.Economy;
using Velkor.Backend.Requests;
using Velkor.Backend.Storage;

namespace Velkor.Backend;

/// <summary>A folder of the backend: its tables, which begin with its name, and its routes.</summary>
internal interface IFeature
{
    string Name { get; }

    /// <summary>SQL scripts, oldest first.</summary>
    IReadOnlyList<string> Migrations { get; }

    void AddRoutes(RouteTable routes);

    /// <summary>Names the work that this feature leaves to be done at a later time.</summary>
    void AddDueWork(Agenda agenda)
    {
    }

    /// <summary>Hears what people do, in the transaction in which they do it.</summary>
    void Hear(Store store, Deed deed)
    {
    }
}
