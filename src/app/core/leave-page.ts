import type { NavController } from '@ionic/angular/nav-controller';

/** Goes back, as the arrow in the page's header does: to the workbench when the page was opened directly. */
export async function leavePage(nav: NavController): Promise<void> {
  if (!(await nav.pop())) await nav.navigateBack('/home/wendro');
}
