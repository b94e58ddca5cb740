/*
 * Starts the server program as a child process, reads its port from the text that it prints, and
 * kills it on request or on destruction. The constructor blocks until that text or the end of the
 * output arrives, so a port other than 0 means that the server has announced itself.
 */
#pragma once

#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <string>

#include "engine_core/Files.h"

/// A server in its own process, which can be killed at any moment.
class ServerProcess {
  public:
    /// Port 0 selects any free port. A client can only reconnect to the next server on the same
    /// port.
    explicit ServerProcess(std::string accounts, int port = 0) {
        int output[2];
        if (pipe(output) != 0) return;
        posix_spawn_file_actions_t files;
        posix_spawn_file_actions_init(&files);
        posix_spawn_file_actions_adddup2(&files, output[1], STDOUT_FILENO);
        posix_spawn_file_actions_addclose(&files, output[0]);
        posix_spawn_file_actions_addclose(&files, output[1]);
        std::string program = engine::Files::ProgramFolder() + "/standin-server",
                    folder = engine::Files::PersistentFolder(), portText = std::to_string(port),
                    folderOption = "--folder", accountsOption = "--accounts", portOption = "--port",
                    endOption = "--ends-with-parent";
        char* arguments[] = {program.data(),        folderOption.data(), folder.data(),
                             accountsOption.data(), accounts.data(),     portOption.data(),
                             portText.data(),       endOption.data(),    nullptr};
        if (posix_spawn(&m_Process, program.c_str(), &files, nullptr, arguments, environ) != 0)
            m_Process = 0;
        posix_spawn_file_actions_destroy(&files);
        // As long as this writing end stayed open, the read below would not notice the end of the
        // output if the server stopped before printing.
        close(output[1]);
        FILE* const stream = fdopen(output[0], "r");
        if (fscanf(stream, "127.0.0.1:%d", &m_Port) != 1) m_Port = 0;
        fclose(stream);
    }
    ~ServerProcess() { Kill(); }
    // Two owners would both kill and await the same process id.
    ServerProcess(const ServerProcess&) = delete;

    /// 0 when the process has not started.
    int Port() const { return m_Port; }
    void Kill() {
        if (m_Process <= 0) return;
        kill(m_Process, SIGKILL);
        // Collects the dead child, so that it is gone on return. Setting the id to 0 afterwards
        // makes a second call do nothing.
        waitpid(m_Process, nullptr, 0);
        m_Process = 0;
    }

  private:
    pid_t m_Process = 0;
    int m_Port = 0;
};
