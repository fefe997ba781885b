/** Published after a change, for the screens of the maker's module that show it. */
export const KlWorkTopic = {
  CasePageChanged: 'kl-work:topic-case-page-changed',
  NotAuditCasePicListPageChanged: 'kl-work:topic-not-audit-case-pic-list-page-changed',
  RepairListPageChanged: 'kl-work:topic-repair-list-page-changed',
  /** The view of the channel in which the request came. */
  OrvbRepairDetailPageChanged: 'kl-work:topic-repair-orvb-detail-page-changed',
  VrlRepairDetailPageChanged: 'kl-work:topic-repair-vrl-detail-page-changed',
} as const;
