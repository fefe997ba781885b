import { Pipe, type PipeTransform } from '@angular/core';
import { today } from './today';
import { localDate, Utils } from './utils';

/** A date text of the server as a list shows it: the time of today, "昨天", or the day. */
@Pipe({ name: 'relativeDate', pure: false })
export class RelativeDatePipe implements PipeTransform {
  transform(text: string | null | undefined): string {
    const date = localDate(text ?? '');
    if (isNaN(date.getTime())) return '';

    const day = Utils.fmtYMD(date);
    if (day === today()) return text?.includes(':') ? Utils.fmtHm(date) : '今天';
    if (day === Utils.addDate(today(), 'day', -1).slice(0, 10)) return '昨天';
    return Utils.fmtY(date) === Utils.getY() ? Utils.fmtMD(date) : Utils.fmtYYMD(date);
  }
}
