import { inject, Service } from '@angular/core';
import { App } from '@capacitor/app';
import { Browser } from '@capacitor/browser';
import type { AlertOptions } from '@ionic/angular';
import { LoadingController } from '@ionic/angular/loading-controller';
import { environment } from '../../../environments/environment';
import { HotUpdate, isGenuine, type Update } from '../../platform/hot-update/hot-update';
import { NativeService } from '../../platform/native.service';
import { MessageService } from '../pages/message.service';
import { once } from '../pages/once';
import { keepForms } from '../sending/open-form';
import { Server } from '../server/server';

/** The newest app in the stores. */
interface Release {
  version?: string;
  apkUrl?: string;
  appUrl?: string;
  releaseNote?: string;
}

/** Keeps the app on the phone up to date: the app itself from the stores, its screens without them. */
@Service()
export class VersionService {
  private readonly native = inject(NativeService);
  private readonly server = inject(Server);
  private readonly messages = inject(MessageService);
  private readonly loadings = inject(LoadingController);

  /** Once at a time, else a second check on a slow line would ask and install again. */
  readonly checkVersion = once(async () => {
    if (!this.native.isMobile()) return;
    const path = '/api/app/version/check4update';
    const [installed, reply] = await Promise.all([
      installedVersion(),
      this.server.get<Release>(path, { as: 'anyone' }),
    ]);
    const { version = '', apkUrl = '', appUrl = '', releaseNote = '' } = reply?.data ?? {};
    const address = this.native.isIos() ? appUrl : apkUrl;
    if (compareVersion(version, installed) > 0) {
      await this.demandRelease(address, releaseNote);
    } else {
      await this.checkCodePush();
    }
  });

  /** Stays until the user has installed the new app. */
  private async demandRelease(url: string, message: string): Promise<void> {
    const open = () => {
      if (/^https:/i.test(url)) void Browser.open({ url });
      // The stores' own addresses are for their apps.
      else if (/^(itms-apps|market):/i.test(url)) location.href = url;
      // Without an address the user can't get it, and goes on with the app that he has.
      else return true;
      return false;
    };
    const release: AlertOptions = {
      backdropDismiss: false,
      header: '请更新为最新版本',
      message,
      buttons: [{ text: '确定', role: 'confirm', handler: open }],
    };
    // The end of a session closes all dialogs, so this one opens again.
    while ((await this.messages.ask(release)) !== 'confirm');
  }

  private async checkCodePush(): Promise<void> {
    const { code_push_ios_key, code_push_android_key, code_push_public_key } = environment;
    const deploymentKey = this.native.isIos() ? code_push_ios_key : code_push_android_key;
    if (!deploymentKey || !code_push_public_key) return;
    try {
      const { update } = await HotUpdate.check({ deploymentKey });
      if (update && (await this.isWanted(update))) await this.install(code_push_public_key);
    } catch (error) {
      console.error(error);
      await this.messages.presentToast('更新出错');
    }
  }

  private async isWanted({ description, mandatory }: Update): Promise<boolean> {
    const question = mandatory ? '发现新版本，立即更新' : '有新版本了，是否更新？';
    const role = await this.messages.ask({
      backdropDismiss: false,
      header: '更新提示',
      message: description ? `${question}\n更新说明：${description}` : question,
      buttons: mandatory
        ? [{ text: '安装', role: 'install' }]
        : [
            { text: '下次提醒', role: 'cancel' },
            { text: '立即更新', role: 'install' },
          ],
    });
    return role === 'install';
  }

  private async install(publicKey: string): Promise<void> {
    const overlay = await this.loadings.create({
      message: '更新下载中，请稍后..',
      showBackdrop: false,
    });
    overlay.style.whiteSpace = 'pre-line';
    const progress = await HotUpdate.addListener('progress', ({ receivedBytes, totalBytes }) => {
      const percent = Math.round((receivedBytes / totalBytes) * 100);
      overlay.message = `更新下载中，请稍后...\n已下载: ${percent}%`;
    });
    await overlay.present();
    try {
      const bundle = await HotUpdate.download();
      const phone = this.native.isIos() ? 'ios' : 'android';
      if (!(await isGenuine(bundle, phone, publicKey)))
        throw new Error('the update has a wrong signature');
      // Old screens are signed too, but have faults that have been mended since.
      if (compareVersion(bundle.version, environment.h5_version) < 0)
        throw new Error('the update is older than the present screens');
      overlay.message = '下载完毕，正在安装';
      await HotUpdate.install({ hash: bundle.hash });
      await keepForms();
      await HotUpdate.restart();
    } catch (error) {
      console.error(error);
      await this.messages.presentToast('更新过程中出错');
    } finally {
      void progress.remove();
      void overlay.dismiss();
    }
  }
}

/** Greater than 0 when the first is newer; parts count as numbers, missing ones as 0. */
export function compareVersion(one: string, other: string): number {
  const [left, right] = [one, other].map((version) => version.split('.').map(Number));
  for (let index = 0; index < Math.max(left.length, right.length); index++) {
    const difference = (left[index] ?? 0) - (right[index] ?? 0);
    if (difference !== 0) return difference;
  }
  return 0;
}

/** A browser that plays a phone has no shell to ask. */
async function installedVersion(): Promise<string> {
  return App.getInfo().then(
    ({ version }) => version,
    () => environment.core_version,
  );
}
