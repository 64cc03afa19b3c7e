// The user's notifications of some modules: page by page, or the newest few with a link to all of them.
import { defineComponent, ref } from 'vue';
import { Avatar } from '#app/look/Avatar';
import { FailedRow } from '#app/look/SourceView';
import { boolean, integer, list } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { ScrollEnd } from '#app/platform/blocks/ScrollEnd';
import { clientVariables } from '#app/platform/records/clientVariables';
import { closeOldMessage } from '#app/platform/screens/messages';
import { navigateTo } from '#app/platform/screens/navigation';
import { Format_MessageDateTime } from './dates';
import { ModuleTypeIdentifierRecord, type NotificationStrRec } from './records';
import { GetNotificationsByUserId, Notification_GetTotalByUserIdAndModuleTypeId } from './serverActions';
import { WB_IconCircle } from './WB_IconCircle';
import { WB_ListItemContentRow_DetailsLayout } from './WB_ListItemContentRow_DetailsLayout';
import { WB_ListItemContentRow_v2 } from './WB_ListItemContentRow_v2';
import { WB_Loading_DualRIng } from './WB_Loading_DualRIng';
import { WB_Section_TitleLayout } from './WB_Section_TitleLayout';

/** Of the short list, which stands above other things to tap: these must not move when it comes. */
const last = clientVariables('DOvuri_Pat', { NotificationsHeight: integer });

/**
 * Each fetch asks for the list from its beginning with a larger maximum, so a further page
 * replaces the held rows with a longer list instead of adding to them. With
 * `ShowTotalNotificationURL` the block stays at its first page, since the end marker that asks for
 * more is then not drawn.
 */
export const WB_NotificationList = defineComponent({
  name: 'WB_NotificationList',
  props: {
    ...inputs({
      /** The first page, and what each further page adds. */
      NumberRecords: integer,
      /** Shows only the first page, with how many there are in all. */
      ShowTotalNotificationURL: boolean,
      ModuleTypeIdList: list(ModuleTypeIdentifierRecord),
      /** Any other number fetches again. */
      Refresh: integer,
    }),
    AllNotificationsClicked: event(),
  },
  setup(props) {
    const { own, raise } = useBlock(props, {
      // `MaxRecords` is 0 until this sets it to one page. The source reads the variable when it
      // fetches, so later increases count without making a new source.
      OnInitialize() {
        MaxRecords = own.NumberRecords;
      },
      // Looks up `GetNotifications` only when called, because that constant is declared further
      // down. `MaxRecords` is not reset here, so a refresh keeps as many rows as the user has
      // scrolled to.
      OnParametersChanged: (): unknown => GetNotifications.refresh(),
      OnRender() {
        // Waits for the first fetch, or the height of the loading ring would be remembered instead
        // of that of the rows.
        if (own.ShowTotalNotificationURL && GetNotifications.isFetched)
          last.NotificationsHeight = place.value!.offsetHeight;
      },
    });
    const place = ref<HTMLElement>();
    // Read once at setup, so what `OnRender` stores later serves the next instance and not this
    // one. At 0 no height is reserved.
    const heightBefore = own.ShowTotalNotificationURL ? last.NotificationsHeight : 0;
    let MaxRecords = 0;
    const TotalNumberNotifications = ref(0);
    const GetNotifications = useSource(
      { NotificationStrList: [] as NotificationStrRec[] },
      () => GetNotificationsByUserId({ MaxRecords, ModuleTypeIdList: own.ModuleTypeIdList }),
      { after: OnAfterFetch_GetNotifications, live: true },
    );

    // The total is a second call, made only for the short list. Until it answers,
    // `TotalNumberNotifications` keeps its former value, at first 0.
    async function OnAfterFetch_GetNotifications() {
      if (!own.ShowTotalNotificationURL) return;
      const { ModuleTypeIdList } = own;
      const { Total } = await Notification_GetTotalByUserIdAndModuleTypeId({ ModuleTypeIdList });
      TotalNumberNotifications.value = Total;
    }

    // Stops once the rows held fall short of the maximum before the last increase. With pages of
    // 10: 10 rows at a maximum of 10 raise it to 20; if 14 come back, 14 is not below 10 and the
    // maximum becomes 30; if there are still 14, that is below 20 and nothing more is fetched.
    async function OnScroll_Ending() {
      const held = GetNotifications.data.NotificationStrList.length;
      if (held < MaxRecords - own.NumberRecords) return;
      MaxRecords += own.NumberRecords;
      await GetNotifications.refresh();
    }

    const total = () => (
      <div class="section-title">
        <WB_Section_TitleLayout>
          {{
            left: () => 'Meldingen',
            // The link is there while the first fetch runs and goes only when that turns out
            // empty. A total of 0 leaves the number out, giving "Alle bekijken".
            right: () =>
              (!GetNotifications.isFetched || GetNotifications.data.NotificationStrList.length > 0) && (
                <button type="button" class="link" onClick={() => raise(props.AllNotificationsClicked)}>
                  {/* the number may have got lost */}
                  Alle {TotalNumberNotifications.value || ''} bekijken
                </button>
              ),
          }}
        </WB_Section_TitleLayout>
      </div>
    );
    // A failure after rows have come is shown below them, with a retry in place of the end marker.
    // The key is the number of rows: a longer list mounts a fresh `ScrollEnd`, which can report
    // its end anew, while an unchanged count keeps the old one.
    function end() {
      const { data, error, refresh } = GetNotifications;
      if (error) return <FailedRow retry={refresh} error={error} />;
      return <ScrollEnd key={data.NotificationStrList.length} Reached={OnScroll_Ending} />;
    }
    // Before the first successful fetch the body holds the ring or the failed row, and the
    // remembered height as its minimum. After it come the rows, or the empty notice if there are
    // none.
    return () => {
      const { data, isFetched, error, refresh } = GetNotifications;
      const { NotificationStrList: rows } = data;
      return (
        <div>
          {own.ShowTotalNotificationURL && total()}
          <div
            class="section-content"
            ref={place}
            style={!isFetched && heightBefore > 0 && { minHeight: `${heightBefore}px` }}
          >
            {rows.map(row)}
            {!isFetched && (error ? <FailedRow retry={refresh} error={error} /> : loading())}
            {isFetched && rows.length === 0 && nothing()}
          </div>
          {rows.length > 0 && !own.ShowTotalNotificationURL && end()}
        </div>
      );
    };
  },
});

/** By the beginning of the type's label. */
const icons = { Leave: 'wb_sunny', Shift: 'swap_horiz', Schedule: 'calendar_today' };
/**
 * The comparison is case-sensitive and looks at the beginning only: "LeaveApproved" gives
 * `wb_sunny`, while a label such as "NewLeave" gets the general `notifications` icon.
 */
const iconOf = (label: string) =>
  Object.entries(icons).find(([start]) => label.startsWith(start))?.[1] ?? 'notifications';

function open(URL: string) {
  closeOldMessage();
  return navigateTo(URL);
}

/**
 * Without a `URL` the row gets no `Click` at all, not an empty handler, because
 * `WB_ListItemContentRow_v2` styles itself as a button whenever `Click` is set.
 */
const row = (notification: NotificationStrRec) => {
  const { Id, URL, Message, CreatedOn, IsRead, NotificationTypeLabel, UserName, UserAvatar } = notification;
  const look = `icon-circle--notification-type-${NotificationTypeLabel}`;
  return (
    <WB_ListItemContentRow_v2 key={Id} Click={URL ? () => open(URL) : undefined}>
      {{
        // A notification with a user name shows that user's avatar; one without shows an icon
        // chosen by its type. The unread mark lies around either.
        left: () => (
          <span class={!IsRead && 'notification-new'}>
            {UserName ? (
              <Avatar Name={UserName} Image={UserAvatar} />
            ) : (
              <WB_IconCircle ExtendedClass={look}>
                {{ icon: () => <Icon name={iconOf(NotificationTypeLabel)} /> }}
              </WB_IconCircle>
            )}
          </span>
        ),
        title: () => (
          <WB_ListItemContentRow_DetailsLayout>
            {{ title: () => Message, content: () => <time>{Format_MessageDateTime(CreatedOn)}</time> }}
          </WB_ListItemContentRow_DetailsLayout>
        ),
      }}
    </WB_ListItemContentRow_v2>
  );
};

const loading = () => (
  <div class="empty">
    <WB_Loading_DualRIng />
  </div>
);
const nothing = () => (
  <div class="empty">
    <Icon name="notifications_none" size={24} />
    <p>Geen notificaties</p>
  </div>
);
