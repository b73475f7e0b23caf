using System.Collections;
using Starlume.Engine;

namespace Starlume;

public partial class SSSceneManager
{
    private Node? m_LoadingTop;
    private int m_LoadingCount;

    /// <summary>How many of those who wait have a time-out, and the latest one in seconds.</summary>
    private (int Count, float Seconds) _timeOuts;

    /// <summary>The loading overlay is up.</summary>
    public bool loandingShield { get; private set; }

    public bool GetIsLoadingShield() => loandingShield;

    /// <summary>Shows the loading overlay above everything; after a time-out it goes by itself and the callback runs.</summary>
    public void ShowLoading(float alpha = 0.5f, float timeOut = 0, NoParamCallback? callBack = null, float delay = 0.5f,
        bool isLockScene = false)
    {
        if (!m_LoadingTop.Alive()) return;
        loandingShield = true;
        ShieldOn(SHIELD_TOP_INDEX - 1, m_DefaultShieldColor.WithAlpha(isLockScene ? 0 : alpha));
        if (isLockScene) SceneManager.Instance.blockBackBtn = true;
        var look = m_LoadingTop.GetInChildren<LoadingSceneState>(includeInactive: true);
        if (isLockScene) look.IfAlive()?.ShowLockScene();
        else look.IfAlive()?.ShowLoadingScene();
        m_LoadingTop.Active = true;
        m_LoadingCount++;
        if (timeOut <= 0) return;
        _timeOuts = (_timeOuts.Count + 1, timeOut);
        StartRoutine(IEHideLoading(timeOut, callBack));
    }

    public void HideLoading(bool isForceHide = false)
    {
        SceneManager.Instance.blockBackBtn = false;
        loandingShield = false;
        if (!m_LoadingTop.Alive() || !m_LoadingTop.Active) return;
        m_LoadingCount--;
        if (m_LoadingCount <= 0 || isForceHide)
        {
            m_LoadingCount = 0;
            _timeOuts.Count = 0;
            ShieldOff(SHIELD_TOP_INDEX - 1);
            m_LoadingTop.Active = false;
        }

        StopRoutine(nameof(IEHideLoading));
        // That dropped the callbacks of all time-outs. The others still get one, since a silent service must not block input for ever.
        if (--_timeOuts.Count > 0) StartRoutine(IEHideLoading(_timeOuts.Seconds, null));
        else _timeOuts.Count = 0;
    }

    protected virtual void CreateLoadingsThenLoadFirstScene()
    {
        if (m_LoadingSceneName.Length == 0)
        {
            OnFirstSceneLoad();
            return;
        }

        if (m_LoadingTop.Alive()) return;
        SSApplication.LoadLevel(m_LoadingSceneName, m_IsLoadAsync, isAdditive: true, root =>
        {
            m_LoadingTop = root;
            root.Name += "Top";
            Arrange(root, SHIELD_TOP_INDEX);
            root.SetParent(Node);
            root.Active = false;
            OnFirstSceneLoad();
        });
    }

    private IEnumerator IEHideLoading(float timeOut, NoParamCallback? callBack)
    {
        yield return Wait.Seconds(timeOut);
        HideLoading();
        callBack?.Invoke();
    }
}
