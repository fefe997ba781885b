import { inject, Injector, type ErrorHandler } from '@angular/core';
import { environment } from '../../../environments/environment';
import { reportCrash } from '../../platform/crash-reports';
import { UserService } from '../session/user.service';

/** Uncaught errors go to the crash reports, during development to the console. */
export class AppErrorHandler implements ErrorHandler {
  private readonly injector = inject(Injector);

  handleError(error: unknown): void {
    const { production, crash_report_dsn } = environment;
    if (!production || !crash_report_dsn) return console.error(error);
    const { userId, username, mobile, email } = this.injector.get(UserService).userInfo();
    const user = { id: userId, username, mobile, email };
    reportCrash(crash_report_dsn, error, user).catch(console.error);
  }
}
