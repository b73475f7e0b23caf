/*
 * Marks the open page among numPage pages, either by selecting one of the copied dots or by
 * filling a bar. SetUp must run before OnStart, which makes the dots from numPage; ShowIndicator
 * then only updates what exists.
 */
using Starlume.Engine;

namespace Starlume;

public enum PagingType { ThreeDot, Line }

/// <summary>Shows which page of the first-run survey is open, as dots or as a line.</summary>
public sealed class PagingManager : Component
{
    public PagingType pagingType;

    /// <summary>Inactive; the dots are copies of it.</summary>
    public Node indicatorPrefab = null!;

    public Node pivot = null!;
    public UiImage imgProgress = null!;
    public Node groupLineProgress = null!;
    public int numPage = 3;

    public List<PagingIndicator> listIndicator { get; } = [];

    public override void OnStart()
    {
        if (Prefs.GetInt(InAppSurvey.DONE_SURVEY) == 1 || pagingType == PagingType.Line) return;
        while (listIndicator.Count < numPage) listIndicator.Add(indicatorPrefab.Copy(pivot).Need<PagingIndicator>());
    }

    public void SetUp(int pages) => numPage = pages;

    public void ShowIndicator(int page)
    {
        if (pagingType == PagingType.Line)
        {
            // Pages count from 0, so page 0 of 4 fills 0.25. The line is hidden at -1 and at
            // numPage, just outside the range of pages.
            imgProgress.FillAmount = (page + 1f) / numPage;
            groupLineProgress.Active = page != numPage && page != -1;
        }

        foreach (var (index, dot) in listIndicator.Index())
        {
            // Copies start inactive like their template, so the first call reveals them.
            dot.Node.Active = true;
            dot.SetSelected(index == page);
        }
    }
}

/// <summary>One dot of a <see cref="PagingManager"/>.</summary>
public sealed class PagingIndicator : Component
{
    public UiImage image = null!;
    public Color normalColor;
    public Color selectedColor;

    public void SetSelected(bool selected) => image.Color = selected ? selectedColor : normalColor;
}
