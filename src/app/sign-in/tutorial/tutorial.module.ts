import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';

@NgModule({
  imports: [
    RouterModule.forChild([
      { path: '', loadComponent: () => import('./tutorial-page').then((m) => m.TutorialPage) },
    ]),
  ],
})
export class TutorialModule {}
