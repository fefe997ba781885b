import { Component, createNgModule, inject, Injector, resource, type Type } from '@angular/core';
import { Router, RouterLink, ROUTES, type Route } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { PageHeader } from '../shared/pages/page-header';

/** All screens that the router knows. */
@Component({
  selector: 'app-screens',
  imports: [IonContent, IonItem, IonList, PageHeader, RouterLink],
  template: `
    <ion-header pageTitle="所有页面" />
    <ion-content>
      <ion-list inset>
        @for (address of addresses.value(); track address) {
          <ion-item detail [routerLink]="address">{{ address }}</ion-item>
        }
      </ion-list>
    </ion-content>
  `,
})
export class ScreensPage {
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);

  protected readonly addresses = resource({
    loader: async () => {
      // Some screens stand at two addresses.
      const screens = new Map((await this.below(this.router.config, '')).reverse());
      return [...screens.values()].sort();
    },
  });

  private async below(routes: Route[], above: string): Promise<[Route, string][]> {
    const screens = routes.map(async (route): Promise<[Route, string][]> => {
      const address = route.path ? `${above}/${route.path}` : above;
      if (route.loadChildren) return this.below(await this.loaded(route.loadChildren), address);
      if (route.children) return this.below(route.children, address);
      return (route.component ?? route.loadComponent) ? [[route, address]] : [];
    });
    return (await Promise.all(screens)).flat();
  }

  private async loaded(load: NonNullable<Route['loadChildren']>): Promise<Route[]> {
    const loaded = (await load()) as Route[] | Type<unknown>;
    if (Array.isArray(loaded)) return loaded;
    return createNgModule(loaded, this.injector).injector.get(ROUTES).flat();
  }
}
