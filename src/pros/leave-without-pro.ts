/** For a page about one pro: opened by its bare address, or for a pro who is gone, it gives way to the list of pros. */
export function leaveWithoutPro(all: Query<Pro[]>, pro: Signal<Pro | undefined>): void {
  const params = inject(PageParams);
  const panel = inject(RightSidePanelService);
  effect(() => {
    if (!all.data() || all.fetching() || pro()) return;
    untracked(() => void panel.leavePage(params, { backPage: 'my-pros' }));
  });
}
