using Velkor.Backend.Core;
using Velkor.Backend.Requests;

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
}
