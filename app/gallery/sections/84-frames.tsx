/*
 * Shows the layouts that hold whole screens: a modal with header, content and footer, a panel that
 * slides up over it, and a line of two columns. Modal and panel share a frame and a single flag.
 * The footer button sets it, a menu icon clears it, and the panel receives it as `IsOpen`.
 */
import { defineComponent, ref } from 'vue';
import table from '#app/art/demo-2-table.svg';
import { MenuIcon } from '#app/libraries/DOvuri_Pat/MenuIcon';
import { Message_Options } from '#app/libraries/DOvuri_Pat/Message_Options';
import { WB_ContentOptions_Layout } from '#app/libraries/DOvuri_Pat/WB_ContentOptions_Layout';
import { WB_ListItemContentRow } from '#app/libraries/DOvuri_Pat/WB_ListItemContentRow';
import { WB_Modal_Layout } from '#app/libraries/DOvuri_Pat/WB_Modal_Layout';
import { WB_PopupSlideUp } from '#app/libraries/DOvuri_Pat/WB_PopupSlideUp';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { WB_TwoDynamicColumns_Layout } from '#app/libraries/DOvuri_Pat/WB_TwoDynamicColumns_Layout';
import { Button } from '#app/look/Button';
import { GallerySection } from '../GallerySection';

/**
 * Passed uncalled as the content slot of a section, so the rows are made when that section
 * renders. The titles serve as keys and therefore have to differ.
 */
const rows = () =>
  ['Roosters', 'Mijn verlof', 'Verzoeken', 'Beschikbaarheid', 'Vacatures'].map((title) => (
    <WB_ListItemContentRow key={title}>{{ title: () => title }}</WB_ListItemContentRow>
  ));

export const FramesSection = defineComponent({
  name: 'FramesSection',
  setup() {
    // Belongs to this section, not to the address, so opening the panel adds no step to the
    // history by itself.
    const isOpen = ref(false);
    const open = () => {
      isOpen.value = true;
    };
    // Given to the menu icons of both the modal and the panel. While the panel is closed the flag
    // is already false, and Vue redraws nothing when a ref gets the value it has.
    const close = () => {
      isOpen.value = false;
    };
    return () => (
      <GallerySection title="Lagen en indeling">
        {() => (
          <>
            <div class="gallery-frame">
              <WB_Modal_Layout>
                {{
                  // The icon gets its own action through `BackButton`, with the flag beside it to
                  // say so. Without these it would be a plain menu icon as on top of the gallery,
                  // not tied to the panel.
                  left: () => <MenuIcon IsSymbolACross BackButtonHasDifferentBehavior BackButton={close} />,
                  title: () => 'Verlof aanvragen',
                  right: () => <span class="header-text">Stap 1 van 2</span>,
                  content: () => <WB_Section>{{ content: rows }}</WB_Section>,
                  // The one place that opens the panel. The button sits in the bottom slot, apart
                  // from the content, so the rows and the footer can be laid out separately.
                  bottom: () => (
                    <div class="footer">
                      <Button onClick={open}>{() => 'Open het paneel'}</Button>
                    </div>
                  ),
                }}
              </WB_Modal_Layout>
              <WB_PopupSlideUp IsOpen={isOpen.value}>
                {{
                  content: () => (
                    <WB_Modal_Layout>
                      {{
                        // The same wiring as in the modal behind it, without the cross, so both
                        // symbols can be compared. This modal fills no content or bottom slot and
                        // shows the header on its own.
                        left: () => <MenuIcon BackButtonHasDifferentBehavior BackButton={close} />,
                        title: () => 'Paneel',
                      }}
                    </WB_Modal_Layout>
                  ),
                }}
              </WB_PopupSlideUp>
            </div>
            <div class="gallery-line">
              <WB_TwoDynamicColumns_Layout style={{ flex: 1 }}>
                {{
                  left: () => <Button kind="secondary">{() => 'Links'}</Button>,
                  right: () => (
                    <WB_ContentOptions_Layout>
                      {{
                        content: () => <img src={table} alt="Een gedekte tafel" />,
                        // Here the options get no identifier, unlike those in the chat bubbles.
                        options: () => <Message_Options />,
                      }}
                    </WB_ContentOptions_Layout>
                  ),
                }}
              </WB_TwoDynamicColumns_Layout>
            </div>
          </>
        )}
      </GallerySection>
    );
  },
});
