using Velkor.Services;

namespace Velkor.UI;

public sealed partial class ContentArea
{
    /// <summary>
    /// Makes an area for a long list whose pages are fetched as they come into view. When it is seen again, the pages in view are fetched anew and
    /// the place is kept; after <see cref="Reload"/> the list begins at its top.
    /// </summary>
    /// <param name="fetch">Fetches a page; the first one is 1. It is asked again after each change of what is looked for.</param>
    /// <param name="make">Makes the list or grid.</param>
    public static ContentArea Pages<T>(SceneObject parent, int pageCount, Func<int, CancellationToken, Task<ServiceResult<PageOf<T>>>> fetch,
        Func<SceneObject, LongList<T>> make, out LongList<T> list)
    {
        LongList<T> made = null!;
        var data = new PagedListData<T>(pageCount, fetch);
        var area = Pages(parent, data, () => made.Cells, out var content);
        made = list = make(content);
        made.Show(data);
        return area;
    }

    /// <summary>The same for a list that is put into the content by somebody else, and may look another way from time to time.</summary>
    /// <param name="cells">What is seen at the moment.</param>
    public static ContentArea Pages<T>(SceneObject parent, PagedListData<T> data, Func<VirtualCells> cells, out SceneObject content)
    {
        ContentArea area = null!;
        area = Make(parent, Load, out content);
        area.fillAgain = () =>
        {
            for (var (index, end) = cells().Shown; index < end; index++) cells().Refresh(index);
            return false;
        };
        return area;

        async Task<(ServiceResult, bool)> Load(CancellationToken token)
        {
            var (first, end) = cells().Shown;
            var result = area.asksAnew ? await data.Restart(token) : await data.RefreshData(first, end, token);
            token.ThrowIfCancellationRequested();
            if (area.asksAnew && result.IsSuccess) cells().ScrollTo(0);
            return (result, data.KnownCount == 0);
        }
    }
}
