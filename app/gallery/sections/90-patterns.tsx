/*
 * Shows the action sheets, the file and video pickers and the notification lists, each with fixed
 * settings and handlers that answer with a message. The buttons of the first section come from the
 * rows of ActionSheetCaller; a tap stores the row's id and opens one shared WB_ActionSheet, whose
 * answer closes it again. The pickers report a chosen name through the same success message. One
 * reactive object holds the open states of both the action sheet and the video sheet.
 */
import { defineComponent, onMounted, reactive } from 'vue';
import { ModuleType } from '#app/libraries/DOvuri_Lib/staticLists';
import { ActionSheetCaller } from '#app/libraries/DOvuri_Pat/staticLists';
import { SyncLocalStaticEntities } from '#app/libraries/DOvuri_Pat/sync';
import { WB_ActionSheet } from '#app/libraries/DOvuri_Pat/WB_ActionSheet';
import { WB_ClearInput } from '#app/libraries/DOvuri_Pat/WB_ClearInput';
import { WB_ContentOptions_Layout } from '#app/libraries/DOvuri_Pat/WB_ContentOptions_Layout';
import { WB_NotificationList } from '#app/libraries/DOvuri_Pat/WB_NotificationList';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { WB_UploadBackgroundStep1 } from '#app/libraries/DOvuri_Pat/WB_UploadBackgroundStep1';
import { WB_UploadFile } from '#app/libraries/DOvuri_Pat/WB_UploadFile';
import { WB_UploadVideo } from '#app/libraries/DOvuri_Pat/WB_UploadVideo';
import { Button } from '#app/look/Button';
import { Icon } from '#app/platform/blocks/Icon';
import { showError, showMessage, showSuccess } from '#app/platform/screens/messages';
import { GallerySection } from '../GallerySection';

const { leaveRequest, shiftRequest, schedule } = ModuleType;
/**
 * Turns the three module types into the one-field objects that ModuleTypeIdList is given. Built
 * once for the module, so the lists get the same array on every render.
 */
const planning = [leaveRequest, shiftRequest, schedule].map((ModuleTypeIdentifier) => ({
  ModuleTypeIdentifier,
}));
/**
 * Expects an object with FileName. The video picker passes a bare name, so its handler wraps that
 * name first.
 */
const picked = ({ FileName }: { FileName: string }) => showSuccess(`Gekozen: ${FileName}`);

export const PatternsSection = defineComponent({
  name: 'PatternsSection',
  setup() {
    // Two separate flags, so that opening the video sheet leaves the action sheet alone. The id
    // stays as it was after closing; until the first tap it is 0.
    const sheet = reactive({ id: 0, isOpen: false, isVideoOpen: false });
    // Sets the id together with the flag, so the sheet is drawn open with the rows of the tapped
    // button and not with those of the previous one.
    const open = (id: number) => Object.assign(sheet, { id, isOpen: true });
    // Choosing and cancelling both end here, because WB_ActionSheet is opened and closed by the
    // flag that it is given. Index 2 gives the message "Knop 2".
    const close = (answer: string) => {
      sheet.isOpen = false;
      showMessage(answer, 0);
    };
    // opened by itself, this page has not been through the app's start
    onMounted(() => SyncLocalStaticEntities(ActionSheetCaller.rows));

    const sheets = () => (
      <div class="buttons" style={{ margin: '8px 12px' }}>
        {ActionSheetCaller.rows.map(({ Id, Title }) => (
          <Button key={Id} kind="secondary" onClick={() => open(Id)}>
            {() => Title}
          </Button>
        ))}
        <WB_ActionSheet
          ActionSheetCallerId={sheet.id}
          IsOpen={sheet.isOpen}
          Action={(index) => close(`Knop ${index}`)}
          Cancel={() => close('Geannuleerd')}
        />
      </div>
    );
    const uploads = () => (
      <div class="buttons" style={{ margin: '8px 12px' }}>
        <WB_UploadFile FileSelected={picked} />
        <WB_ContentOptions_Layout>
          {{
            // The picker and the clear control beside it carry the same id, "gallery-file". Change
            // it in both places or in neither.
            content: () => <WB_UploadBackgroundStep1 UploadId="gallery-file" FileSelected={picked} />,
            options: () => <WB_ClearInput UploadFileWidgetId="gallery-file" />,
          }}
        </WB_ContentOptions_Layout>
        <WB_UploadVideo
          ShowActionSheet={sheet.isVideoOpen}
          MaxVideoFileSize={100}
          AcceptedVideoMIMETypes="video/mp4, video/quicktime"
          ToggledActionSheet={() => {
            // The picker asks for a toggle and its parent keeps the flag: the first call opens the
            // sheet, the next one closes it.
            sheet.isVideoOpen = !sheet.isVideoOpen;
          }}
          FileSelected={(FileName) => picked({ FileName })}
          InvalidVideoSize={() => showError('Deze video is te groot')}
          InvalidVideoFormat={() => showError('Deze extensie wordt niet ondersteund')}
        >
          {() => (
            <>
              <Icon name="videocam" />
              Video toevoegen
            </>
          )}
        </WB_UploadVideo>
      </div>
    );
    return () => (
      <>
        <GallerySection title="Actiemenu">{sheets}</GallerySection>
        <GallerySection title="Bestand en video kiezen">{uploads}</GallerySection>
        <GallerySection title="Notificaties">
          {() => (
            <>
              <WB_Section>
                {{
                  // The same list in three settings: two records for the planning modules with
                  // ShowTotalNotificationURL, then five records for those modules, then five
                  // without a module list.
                  content: () => (
                    <WB_NotificationList
                      NumberRecords={2}
                      ShowTotalNotificationURL
                      ModuleTypeIdList={planning}
                    />
                  ),
                }}
              </WB_Section>
              <WB_Section>
                {{ content: () => <WB_NotificationList NumberRecords={5} ModuleTypeIdList={planning} /> }}
              </WB_Section>
              <WB_Section>{{ content: () => <WB_NotificationList NumberRecords={5} /> }}</WB_Section>
            </>
          )}
        </GallerySection>
      </>
    );
  },
});
