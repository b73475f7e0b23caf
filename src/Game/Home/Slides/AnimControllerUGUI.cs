/*
 * Decides in which column each of the four menu pages stands for the current tab, and has the
 * pages go there. SetDefault places them at once, while OnChangeScene slides them. Both take their
 * targets from Columns, and pages handed over later through the setters are placed by the same
 * table.
 */
using Starlume.Engine;
using static Starlume.PosCache;

namespace Starlume;

/// <summary>Places and slides the four pages of the older merged menu. Any of them may be missing.</summary>
public sealed class AnimControllerUGUI : Component
{
    public AnimHorizontal? animSonglist;
    public AnimHorizontal? animSocial;
    public AnimHorizontal? animOnline;
    public AnimHorizontal? animSearch;
    public MergeSceneType currentType = MergeSceneType.SONGLIST;

    /// <summary>A page was handed over.</summary>
    public event Action<AnimHorizontal>? OnUpdateAnim;

    public MergeSceneType CurrentTab => currentType;

    public void SetDefault(MergeSceneType type)
    {
        currentType = type;
        InitAnimList();
    }

    public void OnChangeScene(MergeSceneType type)
    {
        currentType = type;
        StartAnim();
    }

    public void InitAnimList()
    {
        foreach (var (page, column) in Columns(isSlide: false)) page.IfAlive()?.init(column);
    }

    /// <summary>
    /// A missing argument keeps the page already held. From SONGLIST to SEARCH, the song list
    /// slides from the centre to the left and the search page slides in, while the social and
    /// online pages jump from right to left unseen.
    /// </summary>
    public void StartAnim(AnimHorizontal? songlist = null, AnimHorizontal? social = null)
    {
        animSonglist = songlist.IfAlive() ?? animSonglist;
        animSocial = social.IfAlive() ?? animSocial;
        foreach (var (page, column) in Columns(isSlide: true))
        {
            if (!page.Alive()) continue;
            // A page that changes sides must not cross the screen.
            if (page.posCacheType != CENTER && column != CENTER) page.init(column);
            else page.SwitchTo(column);
        }
    }

    public void SetAnimSearch(AnimHorizontal page) => Take(out animSearch, page);
    public void SetAnimSocial(AnimHorizontal page) => Take(out animSocial, page);
    public void SetAnimOnline(AnimHorizontal page) => Take(out animOnline, page);
    public void SetAnimSong(AnimHorizontal page) => Take(out animSonglist, page);

    /// <summary>Takes the song list without placing the pages.</summary>
    public void SetAnimSong2(AnimHorizontal page) => Take(out animSonglist, page, places: false);

    /// <summary>
    /// The field is written before InitAnimList, so the new page is placed too. That call places
    /// all the pages anew and ends any slide under way.
    /// </summary>
    private void Take(out AnimHorizontal? field, AnimHorizontal page, bool places = true)
    {
        field = page;
        if (places) InitAnimList();
        OnUpdateAnim?.Invoke(page);
    }

    /// <summary>
    /// The columns stand in the order of the array below: songs, social, online, search. The search
    /// page can differ by mode: under SONGLIST it is placed on the left but slides to the right.
    /// </summary>
    private IEnumerable<(AnimHorizontal? Page, PosCache Column)> Columns(bool isSlide)
    {
        PosCache[]? columns = currentType switch
        {
            MergeSceneType.SONGLIST => [CENTER, RIGHT, RIGHT, isSlide ? RIGHT : LEFT],
            MergeSceneType.SOCIAL => [LEFT, CENTER, LEFT, isSlide ? RIGHT : LEFT],
            MergeSceneType.ONLINE => [LEFT, RIGHT, CENTER, RIGHT],
            MergeSceneType.SEARCH => [LEFT, LEFT, LEFT, CENTER],
            _ => null,
        };
        if (columns == null) LogV2.LogError("Could not found current anim Type: " + currentType);
        // An unknown type is logged and then laid out like a slide to SONGLIST.
        return new[] { animSonglist, animSocial, animOnline, animSearch }.Zip(columns ?? [CENTER, RIGHT, RIGHT, RIGHT]);
    }
}
